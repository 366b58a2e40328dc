/*
 * Drives the base station as a host program does, by class id and method name, with a simulated
 * station on COM4. All objects of the class reach the same station, so a second object reads what
 * was queued through the first.
 */
#include "platform/host/classes.h"
#include "tests/simulated/brillix_station.h"

#include <gtest/gtest.h>

static constexpr const char* BaseStation = "{EE066E02-04A1-404C-B6D6-C7F3350C93CD}";

TEST(StationClass, DrivesTheOneStation)
{
    simulated::BrillixStation hardware;
    hardware.Line.ConnectTo(4);
    auto station = host::CreateObject(BaseStation);
    ASSERT_TRUE(station);
    EXPECT_EQ(station->Call<int>("Status", true), -1);
    ASSERT_TRUE(station->Call<bool>("InitComPortTryFirst", 4));
    EXPECT_EQ(station->Call<int>("Status"), 1);

    hardware.Press(2, "1/5");
    hardware.Press(3, "F");
    station->Call("SetNumberOfRemotes", 8);
    // False does not mean that nothing came: both answers are queued by now, as the count of 2
    // below shows.
    for (int call = 0; call < 5; ++call)
        EXPECT_FALSE(station->Call<bool>("DoSingleKeyQuery"));

    const auto other = host::CreateObject(BaseStation);
    // The port and the queue must outlast the object that opened and filled them.
    station.reset();
    EXPECT_EQ(other->Call<int>("NumNewResponses"), 2);
    EXPECT_EQ(other->Call<std::string>("GetDataAsNumString", 2), "1/5");
    EXPECT_EQ(other->Call<std::string>("GetDataAsNumString", 5), "");
    EXPECT_EQ(other->Call<double>("GetDataAsDouble", 2), 0.2);
    EXPECT_EQ(other->Call<int>("GetDataAsTF", 3), 'F');
    EXPECT_EQ(other->Call<int>("GetDataAsTF", 2), 0);
    other->Call("ClearRemoteQueue");
    other->Call("CloseComPort");
    EXPECT_FALSE(other->Call<bool>("Initialized"));
}

TEST(StationClass, SaysWhatIsWrong)
{
    EXPECT_FALSE(host::CreateObject("{00000000-04A1-404C-B6D6-C7F3350C93CD}"));
    const auto station = host::CreateObject(BaseStation);
    EXPECT_THROW(station->Call("Explode"), std::invalid_argument);
    // A missing argument and one of the wrong type raise different exceptions.
    EXPECT_THROW(station->Call("RemoteOff"), std::invalid_argument);
    EXPECT_THROW(station->Call("RemoteOff", "5"), std::bad_variant_access);
}
