#pragma once
// The table that says on which serial ports the base stations are and which keypads they serve.

#include "records/keypads.h"
#include "records/roster.h"

#include <optional>
#include <span>
#include <string_view>

constexpr int BrillixModel = 7;

void defaultKeypadSettings0x01(tWPADDEFS0x01_tag& table);

// Answer a filecode. Where the file gives nothing the table has its defaults.
int loadKeypadSettings(std::string_view path, tWPADDEFS0x01_tag& table);
int saveKeypadSettings(std::string_view path, const tWPADDEFS0x01_tag& table);

// The keypad addresses that a model of base station can serve; -1 and false for no valid model.
bool GetModelAddresses(int model, int& low, int& high);
// The program drives one station, as opening a second port would close the first: the first Brillix.
std::optional<int> DrivenPort(const tWPADDEFS0x01_tag& table); // 0 is COM1
void IncludeAddress(tWPADSETUP_tag& port, int16_t address);    // in those that it serves
