#include "engine/audio/SoundFile.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <map>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/storage/Content.h"

namespace engine {

struct SoundFile::Stream::Decoder {
    std::span<const std::byte> Data;
    std::size_t At = 0;
    OggVorbis_File File{};

    explicit Decoder(std::span<const std::byte> data) : Data(data) {
        ov_callbacks calls{&ReadSome, &SeekTo, nullptr, &Tell};
        if (ov_open_callbacks(this, &File, nullptr, 0, calls) != 0) throw InvalidOperationError("not a sound");
    }
    ~Decoder() { ov_clear(&File); }

    static std::size_t ReadSome(void* to, std::size_t size, std::size_t count, void* self) {
        auto& decoder = *static_cast<Decoder*>(self);
        std::size_t bytes = std::min(size * count, decoder.Data.size() - decoder.At);
        std::memcpy(to, decoder.Data.data() + decoder.At, bytes);
        decoder.At += bytes;
        return size == 0 ? 0 : bytes / size;
    }
    static int SeekTo(void* self, ogg_int64_t offset, int from) {
        auto& decoder = *static_cast<Decoder*>(self);
        auto size = static_cast<ogg_int64_t>(decoder.Data.size());
        ogg_int64_t to = offset + (from == SEEK_CUR   ? static_cast<ogg_int64_t>(decoder.At)
                                   : from == SEEK_END ? size
                                                      : 0);
        if (to < 0 || to > size) return -1;
        decoder.At = static_cast<std::size_t>(to);
        return 0;
    }
    static long Tell(void* self) { return static_cast<long>(static_cast<Decoder*>(self)->At); }
};

SoundFile::Stream::Stream(const SoundFile& file)
    : _decoder(std::make_unique<Decoder>(std::span(file._data.Data.get(), file._data.Size))) {}
SoundFile::Stream::~Stream() = default;
void SoundFile::Stream::Seek(std::size_t frame) { ov_pcm_seek(&_decoder->File, static_cast<ogg_int64_t>(frame)); }

std::size_t SoundFile::Stream::Read(std::span<std::int16_t> samples) {
    std::size_t done = 0;
    while (done < samples.size()) {
        int part = 0;
        long bytes = ov_read(&_decoder->File, reinterpret_cast<char*>(samples.data() + done),
                             static_cast<int>((samples.size() - done) * 2), 0, 2, 1, &part);
        if (bytes == OV_HOLE) continue;
        if (bytes <= 0) break;
        done += static_cast<std::size_t>(bytes) / 2;
    }
    return done;
}

SoundFile::SoundFile(std::string name, FileBytes data) : _name(std::move(name)), _data(std::move(data)) {
    Stream stream(*this);
    OggVorbis_File& file = stream._decoder->File;
    const vorbis_info* info = ov_info(&file, -1);
    ogg_int64_t frames = ov_pcm_total(&file, -1);
    if (frames <= 0 || info->channels > 2) throw InvalidOperationError("a sound has one or two channels, and a length");
    _frames = static_cast<std::size_t>(frames);
    _rate = static_cast<int>(info->rate);
    _channels = info->channels;
}

const SoundFile* SoundFile::Find(const AudioClip& clip) {
    static auto& known = *new std::map<std::string, std::unique_ptr<const SoundFile>, std::less<>>;
    auto name = clip.Value();
    if (!name || name->empty()) return nullptr;
    auto found = known.find(*name);
    if (found != known.end()) return found->second.get();

    static const std::vector<std::string> paths = Content::Files("sounds", ".ogg");
    std::unique_ptr<const SoundFile> made;
    std::string ending = "/" + std::string(*name) + ".ogg";
    auto path = std::find_if(paths.begin(), paths.end(), [&](const std::string& p) { return p.ends_with(ending); });
    try {
        if (path == paths.end()) throw InvalidOperationError("there is no such file");
        made.reset(new SoundFile(std::string(*name), Content::Map(*path)));
    } catch (const std::exception& error) {
        Log::Warning("The sound " + std::string(*name) + " is missing: " + error.what());
    }
    return known.emplace(*name, std::move(made)).first->second.get();
}

std::vector<std::int16_t> SoundFile::Decode() const {
    std::vector<std::int16_t> samples(_frames * static_cast<std::size_t>(_channels));
    samples.resize(Stream(*this).Read(samples));
    return samples;
}

}  // namespace engine
