#pragma once
// Where the audience's keypads are.

#include <cstddef>
#include <cstdint>

namespace DataSource {
enum : int32_t
{
    None,
    Keypads,
    Keyboard,
    Simulation
};
}

// The base station on one serial port.
struct [[gnu::packed]] tWPADSETUP_tag
{
    int16_t Model = 0;
    int16_t Active = 0;
    int16_t Spare = 0; // handed to the port's driver
    int16_t LowestAddress = 0;
    int16_t HighestAddress = 0;
    int16_t Keypads = 0;
    int16_t OperatorAddress = 0; // -1: no operator pad
    int16_t OperatorActive = 0;
    uint8_t Unused16[8] = {};
    int16_t Port = 0; // 0 to 8: COM1 to COM9
    uint8_t Unused26[14] = {};
};
static_assert(sizeof(tWPADSETUP_tag) == 40);

struct [[gnu::packed]] tWPADDEFS0x01_tag
{
    uint16_t Version = 0;
    int32_t DataSource = 0; // DataSource
    int32_t PortsInUse = 0;
    int32_t ActivePorts = 0;
    tWPADSETUP_tag Ports[9];
};
static_assert(offsetof(tWPADDEFS0x01_tag, Ports) == 14 && sizeof(tWPADDEFS0x01_tag) == 374);
