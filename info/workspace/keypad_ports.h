#pragma once

// The serial ports that base stations stand on. In a mask bit 0 is COM1.

#include <cstdint>
#include <string>

class TWindow;
struct tWPADDEFS0x01_tag;

namespace text {
constexpr uint32_t PortsNotDriven = 16142;
}

std::string GetPortString(uint32_t mask); // "COM1, COM3"

// Tells that these ports do not answer; answers control::Abort, Retry or Ignore. `text` 0: the usual one. With
// `PortsNotDriven` there is nothing to choose, and the answer is Ignore.
uint32_t DriverNotFoundMB(TWindow* parent, uint32_t mask, uint32_t text = 0);

// Lets a person say which keypads stand on which port. True for OK.
bool EditKeypadPorts(TWindow* parent, tWPADDEFS0x01_tag& table);
