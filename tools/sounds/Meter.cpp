/*
 * Measures how loud a recording sounds and prints it, for each part if asked, then for the whole.
 * The samples are interleaved floats; SumsOf passes each channel through two filters and turns the
 * result into running sums of power, so that the power of a stretch takes one subtraction.
 * PrintLoudness cuts matching slices from samples and sums, and Take turns them into one reading.
 */
#include "tools/sounds/Meter.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <iterator>
#include <span>
#include <utility>
#include <vector>

#include "engine/audio/SoundRecording.h"
#include "engine/base/Errors.h"

namespace sounds {
namespace {

constexpr std::size_t Channels = engine::SoundRecording::Channels, Rate = engine::SoundRecording::Rate;

std::vector<float> Read(const std::string& file) {
    constexpr std::size_t Head = 44;
    std::ifstream in(file, std::ios::binary);
    const std::vector<char> data{std::istreambuf_iterator<char>(in), {}};
    if (data.size() < Head || std::memcmp(data.data(), "RIFF", 4) != 0) throw engine::Error(file + " is no recording");
    // The rest of the file is taken as floats without asking the header; an incomplete one at the
    // end is dropped.
    std::vector<float> samples((data.size() - Head) / sizeof(float));
    std::memcpy(samples.data(), &data[Head], samples.size() * sizeof(float));
    return samples;
}

/// Two of them model the ear, which hears more above 1500 Hz, and little below 60.
struct Filter {
    // In0 to In2 weigh the newest three inputs, Out1 and Out2 the last two outputs. The history
    // below belongs to one signal, so each channel needs filters of its own.
    double In0, In1, In2, Out1, Out2;
    double X1 = 0, X2 = 0, Y1 = 0, Y2 = 0;
    double operator()(double x) {
        const double y = In0 * x + In1 * X1 + In2 * X2 - Out1 * Y1 - Out2 * Y2;
        X2 = std::exchange(X1, x);
        Y2 = std::exchange(Y1, y);
        return y;
    }
};

/// The strength of each frame as the ear weighs it, summed up from the start.
std::vector<double> SumsOf(const std::vector<float>& samples) {
    // One entry more than there are frames, the first being 0. Powers of 1, 4 and 9 become 0, 1,
    // 5, 14, and the last two frames have 14 - 1 = 13.
    std::vector<double> sums(samples.size() / Channels + 1);
    for (std::size_t channel = 0; channel < Channels; ++channel) {
        // The standard's figures for 48 kHz.
        Filter head{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};
        Filter low{1, -2, 1, -1.99004745483398, 0.99007225036621};
        for (std::size_t i = 0; i + 1 < sums.size(); ++i) {
            const double heard = low(head(samples[i * Channels + channel]));
            sums[i + 1] += heard * heard;
        }
    }
    for (std::size_t i = 1; i < sums.size(); ++i) sums[i] += sums[i - 1];
    return sums;
}
double LoudnessOf(double power) { return -0.691 + 10 * std::log10(power + 1e-12); }

struct Reading {
    double Whole = -120, Loudest = -120;  // LUFS; the loudest 0.4 s
    float Peak = 0;
    std::size_t Over = 0;  // samples over full scale
};
Reading Take(std::span<const float> samples, std::span<const double> sums) {
    // Blocks of 0.4 s start every 0.1 s, so they overlap by three quarters. A stretch shorter than
    // one block has none and keeps the -120.
    constexpr std::size_t Block = Rate * 2 / 5, Step = Rate / 10;
    constexpr double Silence = -70, Pause = 10;  // LUFS; and dB below the mean
    Reading reading;
    for (const float sample : samples) {
        reading.Peak = std::max(reading.Peak, std::abs(sample));
        reading.Over += std::abs(sample) > 1 ? 1 : 0;
    }
    std::vector<double> blocks;
    for (std::size_t i = 0; i + Block < sums.size(); i += Step) blocks.push_back((sums[i + Block] - sums[i]) / Block);
    const auto meanAbove = [&](double least) {
        double sum = 0, count = 0;
        for (const double block : blocks) {
            if (LoudnessOf(block) > least) sum += block, ++count;
        }
        return count > 0 ? LoudnessOf(sum / count) : -120;
    };
    // The inner mean leaves out silence, and what lies 10 dB or more below it counts as a pause:
    // with a mean of -20, blocks above -30 make up the result. Powers are averaged, not decibels.
    reading.Whole = meanAbove(meanAbove(Silence) - Pause);
    if (!blocks.empty()) reading.Loudest = LoudnessOf(*std::ranges::max_element(blocks));
    return reading;
}

}  // namespace

void PrintLoudness(const std::string& file, float each) {
    const std::vector<float> samples = Read(file);
    const std::vector<double> sums = SumsOf(samples);
    const std::size_t frames = sums.size() - 1;
    const auto print = [&](std::size_t from, std::size_t count) {
        // The sums need one entry more than the frames, or the last block would be lost.
        const Reading reading = Take(std::span(samples).subspan(from * Channels, count * Channels),
                                     std::span(sums).subspan(from, count + 1));
        std::printf("%7.1f s  %6.1f LUFS  loudest %6.1f  peak %5.1f dB  %zu over full scale\n",
                    static_cast<double>(from) / Rate, reading.Whole, reading.Loudest,
                    20 * std::log10(reading.Peak + 1e-6), reading.Over);
    };
    const auto part = static_cast<std::size_t>(each * Rate);
    // An incomplete part at the end gets no line of its own but counts in the whole: 25 s in parts
    // of 10 give two lines. With `each` at 0 just the whole is printed.
    for (std::size_t from = 0; part > 0 && from + part <= frames; from += part) print(from, part);
    std::printf("whole:\n");
    print(0, frames);
}

}  // namespace sounds
