#pragma once

#include "tests/simulated/serial_line.h"

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace simulated {

// A base station for 19-button remotes, with an audience that presses what it is told.
class BrillixStation
{
public:
    // How it treats a request that is not as it should be. A careful one gives it up after a tenth of a second or at a
    // wrong byte; a simple one waits for ever, and takes whatever comes.
    enum class Manner
    {
        Careful,
        Simple
    };
    explicit BrillixStation(SerialLine::Pace pace = SerialLine::Pace::AtOnce, Manner manner = Manner::Careful);
    ~BrillixStation();

    SerialLine Line;

    // Remote 0 is the teacher's. The keys are written as on the buttons: "12.5", "T", "?3". False when there are none
    // such.
    bool Press(int remote, const std::string& keys);
    char Light(int remote) const;            // 'r'ed, 'g'reen, 'f'lashing, 'k' for off, 0 for never touched
    std::string Confirmed(int remote) const; // the last keys that a green light followed

    // What it was asked for and has sent; Whole when the line carried all of it without harm.
    struct Delivery
    {
        int Remote;
        std::string Keys;
        bool Whole;
    };
    std::vector<Delivery> Deliveries() const;

private:
    struct Answer
    {
        std::string Keys;
        bool Sent = false;
    };

    void Run();
    void Obey(char command);
    std::optional<uint8_t> Argument();
    void Switch(int remote, char light);
    void TellWhoAnswered(int remotes);
    void SendAnswer(int remote, bool echoed);

    const Manner Manners;
    mutable std::mutex Mutex;
    std::map<int, Answer> Answers;
    std::map<int, char> Lights;
    std::map<int, std::string> Greens;
    std::vector<Delivery> Sent;
    std::thread Thread;
};

} // namespace simulated
