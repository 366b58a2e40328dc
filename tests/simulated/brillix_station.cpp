/*
 * Plays a base station at the far end of a simulated serial line. A thread of its own takes
 * command bytes from the line and answers them, while other threads press keys and read lights and
 * deliveries. Both sides share the answers, lights, confirmed keys and deliveries, guarded by one
 * mutex. It is released before bytes are sent, so a slow line does not hold up the callers.
 */
#include "tests/simulated/brillix_station.h"

#include <string_view>

namespace simulated {

// The place is the code: '2' stands at 10 and is sent as 10. Press refuses the letter at 0, which
// leaves the codes 1 to 19.
static constexpr std::string_view Buttons = "E!T5/^340?29.C18-F67"; // by their codes
static constexpr int AllRemotes = 255;
static constexpr int StatusByte = 1;
static constexpr int ProgramMark = 0xAA;
static constexpr int EndOfKeys = 0xFF;

// The thread starts at once and uses the other members, so it must stay the last one declared in
// the class.
BrillixStation::BrillixStation(SerialLine::Pace pace, Manner manner)
    : Line(pace), Manners(manner), Thread([this] { Run(); })
{
}

BrillixStation::~BrillixStation()
{
    // Run ends only when Receive gives nothing, so the line has to stop before the join, which
    // would otherwise wait on.
    Line.Stop();
    Thread.join();
}

bool BrillixStation::Press(int remote, const std::string& keys)
{
    // Remotes run from 0 to 254, since 255 addresses all of them.
    if (remote < 0 || remote >= AllRemotes || keys.empty() ||
        keys.find_first_not_of(Buttons.substr(1)) != std::string::npos)
        return false;
    std::lock_guard lock(Mutex);
    // Replaces an earlier answer and its Sent mark, so the remote is told of again.
    Answers[remote] = {keys};
    return true;
}

char BrillixStation::Light(int remote) const
{
    std::lock_guard lock(Mutex);
    const auto light = Lights.find(remote);
    return light == Lights.end() ? 0 : light->second;
}

std::string BrillixStation::Confirmed(int remote) const
{
    std::lock_guard lock(Mutex);
    const auto green = Greens.find(remote);
    return green == Greens.end() ? "" : green->second;
}

std::vector<BrillixStation::Delivery> BrillixStation::Deliveries() const
{
    std::lock_guard lock(Mutex);
    return Sent;
}

void BrillixStation::Run()
{
    while (const auto command = Line.Receive())
        Obey(*command);
}

// It repeats a command in upper case, and takes the rest only then.
void BrillixStation::Obey(char command)
{
    if (std::string_view("skrgfqopb").find(command) == std::string_view::npos)
        return;
    const bool echoed = Line.Send(command - 'a' + 'A');
    if (command == 's') {
        Line.Send(StatusByte);
        return;
    }
    // The mark is read in either manner, because Argument stands first in the condition; only a
    // careful station minds a wrong one.
    if (command == 'p' && Argument() != ProgramMark && Manners == Manner::Careful)
        return;
    const auto argument = Argument();
    if (!argument)
        return;

    switch (command) {
    case 'p':
        Line.Send(0);
        break;
    case 'q':
    case 'o':
        // The argument is the highest remote asked about, so the count is one more.
        TellWhoAnswered(*argument + 1);
        break;
    case 'b':
        SendAnswer(*argument, echoed);
        break;
    default:
        Switch(*argument, command);
    }
}

std::optional<uint8_t> BrillixStation::Argument()
{
    return Line.Receive(Manners == Manner::Careful ? 100 : -1);
}

void BrillixStation::Switch(int remote, char light)
{
    std::lock_guard lock(Mutex);
    for (int each = 0; each < AllRemotes; ++each) {
        if (remote != each && remote != AllRemotes)
            continue;
        Lights[each] = light;
        // Deliveries are in the order of sending, so the last one for this remote remains.
        if (light == 'g')
            for (const Delivery& delivery : Sent)
                if (delivery.Remote == each)
                    Greens[each] = delivery.Keys;
        if (light == 'k')
            Answers.erase(each);
    }
}

// An answer is told of until it was sent, and kept until then for whoever asks again.
void BrillixStation::TellWhoAnswered(int remotes)
{
    // One bit for each remote, in whole bytes: 8 remotes need one byte, 9 need two. Remote 10 is
    // bit 2 of the second byte.
    std::string flags((remotes - 1) / 8 + 1, 0);
    {
        std::lock_guard lock(Mutex);
        std::erase_if(Answers, [](const auto& entry) { return entry.second.Sent; });
        for (const auto& [remote, answer] : Answers)
            if (remote < remotes)
                flags[remote / 8] |= 1 << (remote % 8);
    }
    for (char byte : flags)
        Line.Send(byte);
}

void BrillixStation::SendAnswer(int remote, bool echoed)
{
    const auto zero = Argument();
    if (!zero || (*zero != 0 && Manners == Manner::Careful))
        return;

    std::string keys;
    {
        std::lock_guard lock(Mutex);
        if (const auto answer = Answers.find(remote); answer != Answers.end()) {
            // Marked before the bytes go out, so even a harmed delivery counts as sent.
            answer->second.Sent = true;
            keys = answer->second.Keys;
        }
    }
    // Without keys only the end mark follows, and the delivery is not whole. The &= below keeps
    // sending after a failure, so one lost byte does not cut the answer short.
    bool whole = echoed && zero == 0 && !keys.empty();
    for (char key : keys)
        whole &= Line.Send(Buttons.find(key));
    whole &= Line.Send(EndOfKeys);

    std::lock_guard lock(Mutex);
    Sent.push_back({remote, keys, whole});
}

} // namespace simulated
