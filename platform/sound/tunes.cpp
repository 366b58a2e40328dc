#include "platform/sound/tunes.h"

#include <cmath>
#include <cstdint>
#include <numbers>
#include <vector>

namespace {

constexpr int Rate = 22050;
constexpr double Loudness = 9000, Attack = 0.005, Ring = 0.5; // the last two in seconds

struct Note
{
    double Pitch = 0, Start = 0; // hertz; seconds
};
constexpr double C = 523.25, E = 659.26, G = 783.99, HighC = 1046.5;
const std::vector<Note> Tunes[] = {
    {{G, 0}},                                      // one chime
    {{C, 0}, {E, 0.13}, {G, 0.26}, {HighC, 0.39}}, // a fanfare
    {{E, 0}, {G, 0.14}},                           // a step up
    {{G, 0}, {E, 0.18}, {C, 0.36}},                // three notes down
};

// Like a small bell: it dies away before it ends, so nothing clicks.
double Sample(const Note& note, double time)
{
    const double age = time - note.Start;
    if (age < 0 || age > Ring)
        return 0;
    const double angle = 2 * std::numbers::pi * note.Pitch * age;
    return std::min(age / Attack, 1.0) * std::pow(1 - age / Ring, 3) * (std::sin(angle) + std::sin(2 * angle) / 4);
}

void Put(std::string& file, uint32_t value, int bytes)
{
    for (int i = 0; i < bytes; ++i)
        file += char(value >> 8 * i);
}

} // namespace

std::string host::TuneFile(int number)
{
    if (number < 1 || number > int(std::size(Tunes)))
        return {};
    const std::vector<Note>& tune = Tunes[number - 1];
    const auto samples = uint32_t((tune.back().Start + Ring) * Rate);

    std::string file = "RIFF";
    Put(file, 36 + 2 * samples, 4);
    file += "WAVEfmt ";
    // The size of this part; plain samples, one channel; samples and bytes in a second; bytes and bits in a sample.
    for (auto [value, bytes] : {std::pair(16, 4), {1, 2}, {1, 2}, {Rate, 4}, {2 * Rate, 4}, {2, 2}, {16, 2}})
        Put(file, uint32_t(value), bytes);
    file += "data";
    Put(file, 2 * samples, 4);
    for (uint32_t i = 0; i < samples; ++i) {
        double sum = 0;
        for (const Note& note : tune)
            sum += Sample(note, double(i) / Rate);
        Put(file, uint16_t(int16_t(sum * Loudness)), 2);
    }
    return file;
}
