#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"

namespace engine {

struct MessagePackError : Error {
    using Error::Error;
};

/// Values as MessagePack bytes, each in its shortest form.
class MessagePackWriter {
public:
    void WriteNil() { Byte(0xC0); }
    void WriteBool(bool value) { Byte(value ? 0xC3 : 0xC2); }
    void WriteInteger(std::int64_t value);
    void WriteUnsigned(std::uint64_t value);
    void WriteInt32(std::int32_t value);  // always five bytes
    void WriteFloat(float value);
    void WriteDouble(double value);
    void WriteText(std::string_view text);
    void WriteTime(DateTime time);            // a timestamp of 4, 8 or 12 bytes
    void WriteListHeader(std::size_t count);  // this many values follow
    void WriteMapHeader(std::size_t count);   // this many keys follow, each with its value
    void WriteBytes(std::string_view bytes) { _bytes += bytes; }

    const std::string& Bytes() const { return _bytes; }
    std::string Take() { return std::move(_bytes); }

private:
    void Byte(unsigned value) { _bytes += static_cast<char>(value); }
    void Big(unsigned head, std::uint64_t value, int size);
    void Count(std::size_t count, unsigned few, std::size_t fewEnd, unsigned many);

    std::string _bytes;
};

/// Reads data that may be damaged: anything that doesn't fit is a MessagePackError, and a count that the remaining
/// bytes can't hold is rejected.
class MessagePackReader {
public:
    /// The bytes must live as long as the reader.
    explicit MessagePackReader(std::string_view bytes) : _bytes(bytes) {}

    bool TryReadNil();
    bool ReadBool();
    std::int64_t ReadInteger();  // of any size
    std::int32_t ReadInt32();
    double ReadNumber();
    std::string_view ReadText();
    DateTime ReadTime();
    std::size_t ReadListHeader();
    std::size_t ReadMapHeader();
    void Skip();  // one whole value
    bool IsAtEnd() const { return _at == _bytes.size(); }

private:
    [[noreturn]] void Fail(const char* expected) const;
    unsigned Peek() const;
    std::uint64_t Big(int size);
    std::string_view Take(std::uint64_t count);
    std::size_t Count(unsigned few, std::size_t fewEnd, unsigned many, std::size_t smallest, const char* expected);

    std::string_view _bytes;
    std::size_t _at = 0;
};

}  // namespace engine
