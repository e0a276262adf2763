#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/storage/Content.h"

namespace engine {

/// The recording of a clip: content/sounds/…/NAME.ogg.
class SoundFile {
public:
    /// Kept until the program ends. nullptr if it is missing or unreadable, which is logged once.
    static const SoundFile* Find(const AudioClip& clip);

    const std::string& Name() const { return _name; }
    float Length() const { return static_cast<float>(_frames) / static_cast<float>(_rate); }  // s
    int Rate() const { return _rate; }                                                        // frames a second
    int Channels() const { return _channels; }
    std::size_t Frames() const { return _frames; }
    std::vector<std::int16_t> Decode() const;  // all of it, frame by frame

    /// Reads a long recording piece by piece.
    class Stream {
    public:
        explicit Stream(const SoundFile& file);
        ~Stream();
        void Seek(std::size_t frame);
        /// Returns how many samples were written; fewer than requested only at the end.
        std::size_t Read(std::span<std::int16_t> samples);

    private:
        friend class SoundFile;
        struct Decoder;
        std::unique_ptr<Decoder> _decoder;
    };

private:
    SoundFile(std::string name, FileBytes data);
    std::string _name;
    FileBytes _data;
    std::size_t _frames = 0;
    int _rate = 44100, _channels = 1;
};

}  // namespace engine
