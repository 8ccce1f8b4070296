// compose SCORE SOUND.ogg: plays a score. docs/FORMATS.md says what stands in one.
#include "tools/sound/OggFile.h"
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace {
constexpr int Rate = 32000;

/// One of the sine waves that an instrument's sound is made of.
struct Partial {
    double pitch; // times the note's own
    double level;
    double seconds; // until little is left of it, for a note in the middle
};

/// How an instrument sounds.
struct Voice {
    std::string name;
    double attack;
    double release; // of a voice that holds its notes until the next one; 0 for one that rings out
    std::vector<Partial> partials;
    double vibrato = 0;    // how far a note bends once it is held, as a part of its pitch
    bool isBreath = false; // air instead of tones: the shorter a partial rings, the wider it hisses
};

const std::vector<Voice> Voices = {
    // A string that is plucked near its end: ten tones, the high ones gone first, and the nail for a moment.
    {"pluck",
     0.002,
     0,
     {{1, 1, 1.1},
      {2.001, 0.62, 0.8},
      {3.004, 0.42, 0.58},
      {4.01, 0.3, 0.42},
      {5.02, 0.2, 0.31},
      {6.03, 0.13, 0.23},
      {7.05, 0.08, 0.17},
      {8.08, 0.06, 0.13},
      {9.11, 0.05, 0.1},
      {10.15, 0.035, 0.08},
      {13.7, 0.09, 0.008}}},
    {"bell", 0.002, 0, {{1, 1, 1.8}, {2.005, 0.3, 1.2}, {3.01, 0.12, 0.8}, {5.43, 0.1, 0.35}, {8.2, 0.03, 0.15}}},
    {"pad", 0.9, 1.4, {{0.9985, 0.7, 0}, {1.0025, 0.25, 0}, {1.999, 0.16, 0}, {3.003, 0.05, 0}}},
    {"flute",
     0.07,
     0.3,
     {{0.9994, 0.85, 0}, {1.0027, 0.15, 0}, {2, 0.26, 0}, {3, 0.14, 0}, {4, 0.06, 0}, {5, 0.03, 0}, {6, 0.015, 0}},
     0.004},
    // Small speakers carry only what the stick and the skin add to the deep tone.
    {"drum", 0.002, 0, {{1, 1, 0.16}, {1.59, 0.6, 0.1}, {2.3, 0.45, 0.07}, {3.9, 0.4, 0.04}, {6.7, 0.3, 0.02}}},
    {"wood", 0.0008, 0, {{1, 1, 0.035}, {2.42, 0.5, 0.018}, {4.1, 0.2, 0.008}}},
    {"breath", 0.5, 0.9, {{1, 1, 0.0006}, {2.7, 0.35, 0.0004}}, 0, true},
    {"rustle", 0.004, 0.05, {{1, 1, 0.0005}, {2.3, 0.6, 0.0003}}, 0, true},
};

/// Left and right.
struct Sound {
    std::vector<float> left, right;
};

double Frequency(const std::string& note) {
    constexpr const char* Names = "C D EF G A B";
    const char* const letter = std::strchr(Names, note.at(0));
    const bool sharp = note.size() > 2 && note[1] == '#';
    if (!letter || note[0] == ' ' || note.size() != (sharp ? 3u : 2u) || note.back() < '0' || note.back() > '9')
        throw std::runtime_error("no such note: " + note);
    const int steps = static_cast<int>(letter - Names) + sharp + 12 * (note.back() - '0') - 57; // from A4
    return 440 * std::pow(2, steps / 12.0);
}

class Score {
public:
    explicit Score(std::istream& text) {
        for (std::string line; std::getline(text, line);) {
            std::istringstream words(line.substr(0, line.find("--")));
            std::string word;
            if (!(words >> word)) continue;
            if (word == "column") {
                words >> m_column;
            } else if (word == "tail") {
                words >> m_tail;
            } else if (word == "room") {
                words >> m_room;
            } else if (word == "loud") {
                words >> m_loud;
            } else if (line[0] != ' ') {
                const auto voice = std::ranges::find(Voices, word, &Voice::name);
                if (voice == Voices.end()) throw std::runtime_error("no such voice: " + word);
                m_parts.push_back({&*voice, 1, {}});
                words >> m_parts.back().level;
            } else if (m_parts.empty()) {
                throw std::runtime_error("notes without a voice");
            } else {
                do
                    if (word != "|") m_parts.back().columns.push_back(word);
                while (words >> word);
            }
        }
        for (const Part& part : m_parts) m_length = std::max(m_length, part.columns.size());
        if (m_length == 0 || m_column <= 0) throw std::runtime_error("nothing to play");
    }

    /// The wanted loudness in LUFS.
    double Loud() const { return m_loud; }

    Sound Play() const {
        const size_t samples = static_cast<size_t>((static_cast<double>(m_length) * m_column + m_tail) * Rate);
        Sound sound{std::vector<float>(samples), std::vector<float>(samples)};
        for (const Part& part : m_parts)
            for (size_t i = 0; i < part.columns.size(); ++i) {
                size_t end = i + 1;
                while (end < part.columns.size() && part.columns[end] == ".") ++end;
                std::istringstream chord(part.columns[i]);
                if (part.columns[i] != "." && part.columns[i] != "-")
                    for (std::string note; std::getline(chord, note, '+');)
                        Strike(sound, *part.voice, Frequency(note), part.level, i, static_cast<double>(end - i));
            }
        AddRoom(sound);
        const size_t tail = static_cast<size_t>(m_tail * Rate);
        for (size_t i = 0; i < tail; ++i) { // or the end would be heard as a click
            const float left = static_cast<float>(Smooth(std::min(1., 2. * static_cast<double>(i) / tail)));
            sound.left[samples - 1 - i] *= left;
            sound.right[samples - 1 - i] *= left;
        }
        return sound;
    }

private:
    struct Part {
        const Voice* voice;
        double level;
        std::vector<std::string> columns;
    };

    bool IsLoop() const { return m_tail == 0; }

    void Strike(Sound& sound, const Voice& voice, double frequency, double level, size_t column, double columns) const {
        std::minstd_rand chance(static_cast<unsigned>(column * 7919 + static_cast<size_t>(frequency)));
        std::uniform_real_distribution<> any(-1, 1);
        level *= 1 + 0.08 * any(chance);                                // played notes are never equally loud
        level *= column % 4 == 0 ? 1.1 : column % 2 == 0 ? 0.95 : 0.85; // notes on the beat are the loudest
        const double late = 0.004 * (1 + any(chance));
        const double held = columns * m_column, ring = std::pow(440 / frequency, 0.35);
        // High notes stand a little to the right, as on an instrument's strings.
        const double side = std::clamp(std::log2(frequency / 330) * 0.16, -0.3, 0.3);
        const size_t first = static_cast<size_t>((static_cast<double>(column) * m_column + late) * Rate);
        for (const Partial& partial : voice.partials) {
            if (frequency * partial.pitch > Rate * 0.45) continue;
            const double seconds = voice.release > 0 ? held + voice.release : partial.seconds * ring * 5;
            const double fade = voice.isBreath      ? std::exp(-1 / (partial.seconds * Rate))
                                : voice.release > 0 ? 1
                                                    : std::exp(-1 / (partial.seconds * ring * Rate));
            const double air = voice.isBreath ? level * partial.level * std::sqrt(3 * (1 - fade * fade)) : 0;
            const double angle = 2 * std::numbers::pi * frequency * partial.pitch / Rate;
            const double cosine = std::cos(angle), sine = std::sin(angle);
            // A rotating vector that shrinks: a fading sine wave.
            double x = 0, y = voice.isBreath ? 0 : level * partial.level;
            for (size_t i = 0, count = static_cast<size_t>(seconds * Rate); i < count; ++i) {
                const double time = static_cast<double>(i) / Rate;
                double swell = time < voice.attack ? Smooth(time / voice.attack) : 1;
                if (voice.release > 0 && time > held) swell *= Smooth(1 - (time - held) / voice.release);
                if (voice.isBreath) y += air * any(chance);
                size_t at = first + i;
                if (at >= sound.left.size()) {
                    if (!IsLoop()) break;
                    at %= sound.left.size(); // in a loop, the end rings on over the beginning
                }
                sound.left[at] += static_cast<float>(x * swell * (1 - side));
                sound.right[at] += static_cast<float>(x * swell * (1 + side));
                if (voice.vibrato > 0) {
                    const double bend = angle * voice.vibrato * Smooth(std::min(1., time)) * std::sin(33 * time);
                    x += y * bend;
                    y -= x * bend;
                }
                const double turned = x * cosine + y * sine;
                y = (y * cosine - x * sine) * fade;
                x = turned * fade;
            }
        }
    }
    static double Smooth(double part) { return part * part * (3 - 2 * part); }

    /// Adds the reverberation of a room: blurred echoes.
    void AddRoom(Sound& sound) const {
        if (m_room <= 0) return;
        constexpr double Walls[2][4] = {{0.0437, 0.0531, 0.0617, 0.0719}, {0.0451, 0.0523, 0.0631, 0.0703}};
        for (int side = 0; side < 2; ++side) {
            std::vector<float>& dry = side == 0 ? sound.left : sound.right;
            std::vector<float> wet(dry.size());
            for (const double wall : Walls[side]) {
                std::vector<float> echo(static_cast<size_t>(wall * Rate));
                float soft = 0;
                size_t at = 0;
                // A loop is played twice: the second time the echoes of its end are there already.
                for (int pass = IsLoop() ? 0 : 1; pass < 2; ++pass)
                    for (size_t i = 0; i < dry.size(); ++i) {
                        const float back = echo[at];
                        soft += (back - soft) * 0.45f;
                        echo[at] = dry[i] + soft * 0.82f;
                        at = (at + 1) % echo.size();
                        if (pass == 1) wet[i] += back;
                    }
            }
            for (const double thing : {0.0113, 0.0047, 0.0019}) {
                std::vector<float> echo(static_cast<size_t>(thing * (1 + 0.07 * side) * Rate));
                size_t at = 0;
                for (int pass = IsLoop() ? 0 : 1; pass < 2; ++pass)
                    for (float& sample : wet) {
                        const float back = echo[at];
                        echo[at] = sample + back * 0.6f;
                        if (pass == 1) sample = back - echo[at] * 0.6f;
                        at = (at + 1) % echo.size();
                    }
            }
            for (size_t i = 0; i < dry.size(); ++i) dry[i] += wet[i] * static_cast<float>(m_room);
        }
    }

    double m_column = 0.5, m_tail = 0, m_room = 0.1, m_loud = -14;
    size_t m_length = 0;
    std::vector<Part> m_parts;
};

/// How loud it is on a phone, whose speaker plays no deep tones, in approximate LUFS. Rests don't count.
double Loudness(const Sound& sound) {
    constexpr double Deep = 0.04;            // below 200 Hz
    constexpr double Ear = 1 / (0.1 * Rate); // averages over a tenth of a second
    double left = 0, right = 0, heard = 0, sum = 1e-9, squares = 1e-18;
    for (size_t i = 0; i < sound.left.size(); ++i) {
        left += (sound.left[i] - left) * Deep;
        right += (sound.right[i] - right) * Deep;
        heard += (std::pow(sound.left[i] - left, 2) + std::pow(sound.right[i] - right, 2) - heard) * Ear;
        sum += heard;
        squares += heard * heard;
    }
    return 10 * std::log10(squares / sum);
}

/// Soft clipping: compresses samples that are too loud.
double Press(double sample) {
    constexpr double Free = 0.6, Most = 0.87;
    const double over = std::abs(sample) - Free;
    return over < 0 ? sample : std::copysign(Free + (Most - Free) * std::tanh(over / (Most - Free)), sample);
}

void Write(const Sound& sound, double loud, const std::string& path) {
    const double gain = std::pow(10, (loud - Loudness(sound)) / 20);
    std::vector<int16_t> samples;
    for (size_t i = 0; i < sound.left.size(); ++i)
        for (const float sample : {sound.left[i], sound.right[i]})
            samples.push_back(static_cast<int16_t>(std::lround(Press(sample * gain) * 32767)));
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    WriteOgg(samples, Rate, path);
}
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: compose SCORE SOUND.ogg\n";
        return 2;
    }
    try {
        std::ifstream text(arguments[1]);
        if (!text) throw std::runtime_error("can't be read");
        const Score score(text);
        Write(score.Play(), score.Loud(), arguments[2]);
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << "error: " << arguments[1] << ": " << failure.what() << '\n';
        return 1;
    }
}
