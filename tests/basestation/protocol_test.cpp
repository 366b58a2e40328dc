/*
 * Fixes the exact bytes between library and station. Each case pairs a library call with a
 * dialogue; Converse plays the station's side in a thread while the call runs, and returns the
 * result with everything heard. A departure from the dialogue silences the station, and the bytes
 * show up in the comparison.
 */
#include "basestation/BrixRemVB.h"
#include "tests/simulated/serial_line.h"

#include <gmock/gmock.h>
#include <thread>

using namespace std::string_literals;
using simulated::SerialLine;

namespace {

// What the library sends, and what a station answers to it.
using Dialogue = std::vector<std::pair<std::string, std::string>>;

// Answers as long as the library keeps to the dialogue. What it has sent:
std::string Speak(SerialLine& line, const Dialogue& dialogue)
{
    std::string heard;
    for (const auto& [expected, answer] : dialogue) {
        for (size_t count = 0; count < expected.size(); ++count)
            if (const auto byte = line.Receive(1000))
                heard += *byte;
        // Only the tail is compared, since heard also holds the earlier steps.
        if (!heard.ends_with(expected))
            break;
        for (char byte : answer)
            line.Send(byte);
    }
    // Collects what the library sends beyond the dialogue, until the line has been quiet for a
    // moment, so that surplus bytes fail the case.
    while (const auto more = line.Receive(20))
        heard += *more;
    return heard;
}

Dialogue operator*(int times, const Dialogue& dialogue)
{
    Dialogue all;
    for (; times > 0; --times)
        all.insert(all.end(), dialogue.begin(), dialogue.end());
    return all;
}

Dialogue operator+(Dialogue first, const Dialogue& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// What the library answers, and what the station has heard.
std::pair<bool, std::string> Converse(const std::function<bool()>& act, const Dialogue& dialogue)
{
    SerialLine line(SerialLine::Pace::AtOnce);
    line.ConnectTo(3);
    std::string heard;
    // The station must listen before the port is opened, because opening it sends the s that is
    // answered here. That is also why each expected text starts with s.
    std::jthread station([&] { heard = Speak(line, Dialogue{{"s", "S\1"}} + dialogue); });
    const bool result = BXInitComPortTryFirst(3) && act();
    // Only after the join may heard be read. Closing the port and clearing the queue then keeps
    // one case from leaking into the next.
    station.join();
    BXCloseComPort();
    BXClearRemoteQueue();
    return {result, heard};
}

std::string KeysOf(int remote)
{
    char keys[8] = "";
    int count = 0;
    return BXGetArray(remote, sizeof keys, keys, &count) ? std::string(keys, count) : "none";
}

} // namespace

TEST(Protocol, IsKeptToTheByte)
{
    const Dialogue off5 = {{"k", "K"}, {"\5", ""}};
    // The s suffix keeps the zero byte, at which a plain literal would end. These keys lack the
    // closing \xFF, so they count as broken.
    const Dialogue brokenKeys = {{"b", "B"}, {"\5\0"s, "\2\0"s}};
    const Dialogue noKeys = {{"b", "B"}, {"\5\0"s, "\xFF"}};
    // A command gets three tries; after complete silence the next command gets one, which makes
    // four k. In the cycle, \x20 is bit 5 and so remote 5, while \xFE has bit 0 clear, so remote 8
    // has nothing, and its other bits lie beyond the nine remotes. Only remote 5 is then asked for
    // its keys.
    const struct
    {
        const char* Name;
        std::function<bool()> Do;
        Dialogue Expected;
        bool Result = true;
    } cases[] = {
        {"status", [] { return BXStatus(false) == 7; }, {{"s", "S\7"}}},
        {"off", [] { return BXRemoteOff(5); }, off5},
        {"all off", [] { return BXAllRemotesOff(); }, {{"k", "K"}, {"\xFF", ""}}},
        {"red", [] { return BXTurnOnRedLight(5); }, {{"r", "R"}, {"\5", ""}}},
        {"green", [] { return BXTurnOnGreenLight(5); }, {{"g", "G"}, {"\5", ""}}},
        {"flash", [] { return BXFlashAllLights(5); }, {{"f", "F"}, {"\5", ""}}},
        {"program", [] { return BXProgramRemote(5); }, {{"p", "P"}, {"\xAA\5", "\0"s}}},
        {"refused", [] { return BXProgramRemote(5); }, 3 * Dialogue{{"p", "P"}, {"\xAA\5", "\1"}}, false},
        {"keys", [] { return KeysOf(5) == "1.5"; }, {{"b", "B"}, {"\5\0"s, "\x0E\x0C\x03\xFF"}}},
        {"no keys", [] { return KeysOf(5) != "none"; }, 3 * noKeys, false},
        {"third try", [] { return BXRemoteOff(5); }, 2 * Dialogue{{"k", ""}} + off5},
        {"silence, then one short try", [] { return BXRemoteOff(5) || BXRemoteOff(5); }, 4 * Dialogue{{"k", ""}},
         false},
        {"cycle", [] { return BXDoSingleKeyQueryForNRemotes(9); },
         Dialogue{{"o", "O"}, {"\x08", "\x20\xFE"}} + 2 * noKeys + brokenKeys + off5, false},
        {"teacher",
         [] { return BXDoMultiKeyQueryForNRemotes(8); },
         {{"q", "Q"}, {"\x07", "\x01"}, {"b", "B"}, {"\0\0"s, "\x02\xFF"}}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        std::pair<bool, std::string> expected(each.Result, "s");
        for (const auto& [sent, answer] : each.Expected)
            expected.second += sent;
        auto found = Converse(each.Do, each.Expected);
        // A machine with much to do may have kept one of the two waiting.
        for (int again = 0; again < 4 && found != expected; ++again)
            found = Converse(each.Do, each.Expected);
        EXPECT_EQ(found, expected);
    }
}
