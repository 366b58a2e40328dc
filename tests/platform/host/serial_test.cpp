/*
 * Joins a TSerialPort to a simulated far end under the same port number and checks what passes
 * between them, who may hold the port, and what happens when the line goes away.
 */
#include "platform/host/serial.h"

#include "platform/host/clock.h"
#include "tests/simulated/serial_line.h"

#include <gtest/gtest.h>

using simulated::SerialLine;

class SerialPort : public testing::Test
{
protected:
    SerialPort()
    {
        Far.ConnectTo(5);
        EXPECT_TRUE(Port.Open(5));
    }

    // Declared before Port, so that the port is destroyed first, while its line still exists.
    SerialLine Far{SerialLine::Pace::AtOnce};
    TSerialPort Port;
};

TEST_F(SerialPort, CarriesEveryByteAsItIs)
{
    // The range includes zero and control bytes such as 17 and 19, which a terminal line may treat
    // as flow control.
    for (int byte = 0; byte < 256; ++byte) {
        const uint8_t sent = byte;
        EXPECT_TRUE(Port.Write(&sent, 1));
        EXPECT_EQ(Far.Receive(1000), sent);
        Far.Send(sent);
        EXPECT_EQ(Port.ReadByte(1000), sent);
    }
}

TEST_F(SerialPort, TellsWhatHasArrived)
{
    EXPECT_EQ(Port.ReadByte(1), std::nullopt);
    for (char byte : {'a', 'b', 'c'})
        Far.Send(byte);
    for (int wait = 0; wait < 1000 && Port.InputCount() < 3; ++wait)
        host::Sleep(1);
    EXPECT_EQ(Port.InputCount(), 3);
    char text[8] = {};
    EXPECT_EQ(Port.Read(text, 2), 2u);
    EXPECT_STREQ(text, "ab");
    Port.ClearInput();
    EXPECT_EQ(Port.Read(text, sizeof text), 0u);
}

TEST_F(SerialPort, BelongsToOne)
{
    TSerialPort other;
    EXPECT_FALSE(other.Open(5));
    Port.Close();
    EXPECT_EQ(Port.ReadByte(60'000), std::nullopt);
    EXPECT_TRUE(other.Open(5));
    // A failed Open does not leave the port on its earlier number: it is closed afterwards.
    EXPECT_FALSE(other.Open(10));
    EXPECT_FALSE(other.IsOpen());
}

TEST(SerialAdapter, IsMissedAtOnce)
{
    TSerialPort port;
    {
        SerialLine far(SerialLine::Pace::AtOnce);
        far.ConnectTo(5);
        ASSERT_TRUE(port.Open(5));
    }
    EXPECT_EQ(port.ReadByte(60'000), std::nullopt);
    EXPECT_FALSE(port.Write("x", 1));
}
