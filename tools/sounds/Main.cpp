// Makes the game's sounds, and draws their spectra.
//   tool_sounds make [FOLDER]       writes them; the folder is content/sounds if none is named
//   tool_sounds show FILE.png NAME…  draws their spectra below each other: 0 to 16 kHz upwards, one pixel is 5 ms
//   tool_sounds measure FILE.wav [SECONDS]  how loud a recording of the game is, in total and every SECONDS
#include <png.h>
#include <vorbis/vorbisenc.h>

#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <fstream>

#include "engine/audio/SoundFile.h"
#include "engine/base/Errors.h"
#include "engine/loop/Jobs.h"
#include "engine/storage/Content.h"
#include "tools/sounds/Loudness.h"
#include "tools/sounds/Meter.h"
#include "tools/sounds/Recipe.h"

namespace sounds {
namespace {

using engine::Error;

// Two sides are interleaved, as LoudnessOf expects, and averaged together, so a sound with equal
// sides measures the same as one side alone. Right must be as long as Left.
float Measure(const Sound& sound) {
    if (sound.Right.empty()) return LoudnessOf(sound.Left, 1, Rate);
    Samples both(sound.Left.size() * 2);
    for (std::size_t i = 0; i < sound.Left.size(); ++i) both[2 * i] = sound.Left[i], both[2 * i + 1] = sound.Right[i];
    return LoudnessOf(both, 2, Rate);
}

/// Brings it to its group's loudness; peaks are bent before they would be clipped.
void Finish(Sound& sound) {
    constexpr float Knee = 0.6f, Top = 0.89f;
    for (Samples* side : {&sound.Left, &sound.Right}) {
        if (side->empty()) continue;
        float mean = 0;
        for (float value : *side) mean += value / static_cast<float>(side->size());
        // This has to come before the fades: subtracted later, the mean would move their ends away
        // from zero again.
        for (float& value : *side) value -= mean;
        // A loop gets no fades, as they would leave a dip at each repeat.
        if (sound.Loops) continue;
        // The fade-out takes at most the last quarter, so that a short click keeps its body. The
        // last sample becomes 0: with a fade of 4 the factors, counted from the end, are 0, 0.25,
        // 0.5 and 0.75.
        std::size_t end = side->size(), fade = std::min(CountOf(0.02f), end / 4);
        for (std::size_t i = 0; i < fade; ++i) (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
        for (std::size_t i = 0; i < 22; ++i) (*side)[i] *= static_cast<float>(i) / 22;
    }
    // Bending the peaks changes the loudness again, so one gain is not enough: each round measures
    // what the last one left, until the gain is within 0.5 % of 1 or 12 rounds are over. A sound
    // at -26 dB that should have -20 gets a gain of about 2. Silence measures -90, not minus
    // infinity, which keeps the gain finite.
    for (int round = 0; round < 12; ++round) {
        float gain = std::pow(10.0f, (sound.Loudness - Measure(sound)) / 20);
        if (std::abs(gain - 1) < 0.005f) break;
        for (Samples* side : {&sound.Left, &sound.Right}) {
            for (float& value : *side) {
                value *= gain;
                float size = std::abs(value);
                // Values up to Knee stay as they are; what lies above goes through Push, scaled to
                // the span up to Top. 0.745 is halfway: 0.6 + 0.29 * Push(0.5).
                if (size > Knee) value = std::copysign(Knee + (Top - Knee) * Push((size - Knee) / (Top - Knee)), value);
            }
        }
    }
}

/// The same sound always gives the same file.
void Write(const Sound& sound, const std::string& file) {
    int channels = sound.Right.empty() ? 1 : 2;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, channels, static_cast<long>(Rate), channels == 2 ? 0.4f : 0.5f) != 0) {
        throw Error("The encoder does not start");
    }
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    // The serial number is fixed, where a random one is usual, because it is stored in the file
    // and would make equal sounds differ.
    ogg_stream_init(&stream, 1);

    std::ofstream out(file, std::ios::binary);
    ogg_page page;
    auto write = [&] {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    };
    ogg_packet first, notes, books;
    vorbis_analysis_headerout(&state, &comment, &first, &notes, &books);
    // The three headers go first, in this order, and are flushed so that the audio starts on a new
    // page, as Ogg Vorbis requires.
    for (ogg_packet* packet : {&first, &notes, &books}) ogg_stream_packetin(&stream, packet);
    while (ogg_stream_flush(&stream, &page) != 0) write();

    constexpr std::size_t Part = 4096;
    // There is no end condition here: one more pass after the last samples tells the encoder that
    // they are over, and then breaks. 5000 frames go in as 4096, 904 and 0.
    for (std::size_t at = 0;; at += Part) {
        std::size_t count = at < sound.Left.size() ? std::min(Part, sound.Left.size() - at) : 0;
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, static_cast<int>(count));
            std::memcpy(buffer[0], &sound.Left[at], count * sizeof(float));
            if (channels == 2) std::memcpy(buffer[1], &sound.Right[at], count * sizeof(float));
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count));  // 0: the end
        // The encoder's blocks overlap and don't match the parts, so a part may yield none or
        // several. This must also run after the 0, which brings out the last blocks.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page) != 0) write();
            }
        }
        if (count == 0) break;
    }
    while (ogg_stream_flush(&stream, &page) != 0) write();
    // Taken down in reverse, with `info` last, because the encoder's state refers to it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    // A failed stream stays failed, so this one check covers the opening and the writes before it.
    if (!out) throw Error("Can't write " + file);
}

void Make(const std::string& folder) {
    std::vector<Sound> all;
    for (auto make :
         {&MakeSteps, &MakeBlows, &MakeShots, &MakeVehicles, &MakeWorld, &MakeVoices, &MakeInterface, &MakeMusic}) {
        for (Sound& sound : make()) all.push_back(std::move(sound));
    }
    // The folders exist before the jobs start, so these just write files. Folder and name must be
    // unique, or two jobs could write the same file at once.
    for (const Sound& sound : all) std::filesystem::create_directories(folder + "/" + sound.Folder);
    engine::Jobs::ForEach(all.size(), 1, [&](std::size_t begin, std::size_t end) {
        for (std::size_t i = begin; i < end; ++i) {
            Finish(all[i]);
            Write(all[i], folder + "/" + all[i].Folder + "/" + all[i].Name + ".ogg");
        }
    });
    std::printf("%zu sounds\n", all.size());
}

/// The strengths of 96 tones from 60 Hz to 16 kHz around a moment.
std::vector<float> SpectrumAt(const std::vector<std::int16_t>& samples, int channels, std::size_t frame) {
    constexpr std::size_t Window = 2048, Tones = 96;
    std::vector<float> tones(Tones);
    for (std::size_t tone = 0; tone < Tones; ++tone) {
        // The tones are evenly spaced in pitch as heard, nearly a semitone apart: tone 48 is at
        // 980 Hz, the last at about 15.1 kHz.
        float pitch = 60 * std::pow(16000.0f / 60, static_cast<float>(tone) / Tones);
        // Fourteen periods are enough to tell a tone from its neighbours roughly, and keep high
        // tones sharp in time; low ones are cut off at 2048 samples.
        auto length = std::min(Window, static_cast<std::size_t>(Rate / pitch * 14));
        float real = 0, other = 0;
        for (std::size_t i = 0; i < length; ++i) {
            std::size_t at = (frame + i) * static_cast<std::size_t>(channels);
            if (at >= samples.size()) break;
            float turn = pitch * static_cast<float>(i) / Rate, x = static_cast<float>(i) / static_cast<float>(length);
            float value = static_cast<float>(samples[at]) / 32768 * (0.5f - 0.5f * std::cos(2 * Pi * x));
            // Two waves a quarter turn apart find the tone whatever its phase.
            real += value * Sine(turn);
            other += value * Sine(turn + 0.25f);
        }
        // The window and the product with a wave each halve the mean, hence the 4: a full-scale
        // tone gives about 0 dB, silence -120.
        tones[tone] = 20 * std::log10(std::hypot(real, other) * 4 / static_cast<float>(length) + 1e-6f);
    }
    return tones;
}

void Show(const std::string& file, const std::vector<std::string>& names) {
    constexpr std::size_t Width = 1400, Height = 100;
    std::vector<std::uint8_t> picture(Width * Height * names.size() * 3, 20);
    for (std::size_t row = 0; row < names.size(); ++row) {
        const engine::SoundFile* sound = engine::SoundFile::Find(engine::AudioClip(names[row]));
        if (sound == nullptr) throw Error("There is no sound " + names[row]);
        std::vector<std::int16_t> samples = sound->Decode();
        // 1400 pixels of 5 ms hold 7 s; a sound of 14 s gets 10 ms a pixel.
        float step = std::max(0.005f, sound->Length() / Width);  // long ones are compressed
        for (std::size_t x = 0; x < Width && static_cast<float>(x) * step < sound->Length(); ++x) {
            std::vector<float> tones = SpectrumAt(samples, sound->Channels(), CountOf(static_cast<float>(x) * step));
            for (std::size_t y = 0; y < tones.size(); ++y) {
                float strength = std::clamp((tones[y] + 85) / 75, 0.0f, 1.0f);
                // Rows count downwards, so tone 0 lands in row 98 of its strip and tone 95 in row
                // 3.
                std::uint8_t* pixel = &picture[((row * Height + Height - 2 - y) * Width + x) * 3];
                // Red is full from a strength of 0.56, green follows more slowly, and blue peaks
                // at a third and again at 1, so the strongest tones come out nearly white.
                pixel[0] = static_cast<std::uint8_t>(255 * std::min(1.0f, strength * 1.8f));
                pixel[1] = static_cast<std::uint8_t>(255 * std::pow(strength, 1.6f));
                pixel[2] = static_cast<std::uint8_t>(120 * std::max(0.0f, 1 - std::abs(strength * 3 - 1)) +
                                                     200 * std::pow(strength, 6.0f));
            }
        }
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = Width;
    image.height = static_cast<png_uint_32>(Height * names.size());
    image.format = PNG_FORMAT_RGB;
    if (png_image_write_to_file(&image, file.c_str(), 0, picture.data(), 0, nullptr) == 0)
        throw Error("Can't write " + file);
}

}  // namespace
}  // namespace sounds

// The try spans the whole body, so an error in any command, even SECONDS that are no number, ends
// as one line and code 1. Wrong usage returns 2.
int main(int count, char** arguments) try {
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (!words.empty() && words[0] == "make") {
        sounds::Make(words.size() > 1 ? words[1] : engine::Content::Folder() + "/sounds");
    } else if (words.size() > 2 && words[0] == "show") {
        sounds::Show(words[1], {words.begin() + 2, words.end()});
    } else if (words.size() > 1 && words[0] == "measure") {
        sounds::PrintLoudness(words[1], words.size() > 2 ? std::stof(words[2]) : 0);
    } else {
        std::fprintf(stderr, "tool_sounds make [FOLDER] | show FILE.png NAME… | measure FILE.wav [SECONDS]\n");
        return 2;
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
