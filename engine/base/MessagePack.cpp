#include "engine/base/MessagePack.h"

#include <bit>
#include <limits>

namespace engine {
namespace {

constexpr std::int64_t SecondsBefore1970 = 62'135'596'800;  // since year 1
constexpr std::int64_t LastSecond = 315'537'897'599;        // of year 9999

}  // namespace

void MessagePackWriter::Big(unsigned head, std::uint64_t value, int size) {
    Byte(head);
    for (int shift = size * 8 - 8; shift >= 0; shift -= 8) Byte(static_cast<unsigned>(value >> shift & 0xFF));
}

void MessagePackWriter::WriteUnsigned(std::uint64_t value) {
    if (value < 0x80) return Byte(static_cast<unsigned>(value));
    if (value <= 0xFF) return Big(0xCC, value, 1);
    if (value <= 0xFFFF) return Big(0xCD, value, 2);
    if (value <= 0xFFFFFFFF) return Big(0xCE, value, 4);
    Big(0xCF, value, 8);
}

void MessagePackWriter::WriteInteger(std::int64_t value) {
    auto bits = static_cast<std::uint64_t>(value);
    if (value >= 0) return WriteUnsigned(bits);
    if (value >= -32) return Byte(static_cast<unsigned>(bits & 0xFF));
    if (value >= std::numeric_limits<std::int8_t>::min()) return Big(0xD0, bits, 1);
    if (value >= std::numeric_limits<std::int16_t>::min()) return Big(0xD1, bits, 2);
    if (value >= std::numeric_limits<std::int32_t>::min()) return Big(0xD2, bits, 4);
    Big(0xD3, bits, 8);
}

void MessagePackWriter::WriteInt32(std::int32_t value) { Big(0xD2, static_cast<std::uint32_t>(value), 4); }
void MessagePackWriter::WriteFloat(float value) { Big(0xCA, std::bit_cast<std::uint32_t>(value), 4); }
void MessagePackWriter::WriteDouble(double value) { Big(0xCB, std::bit_cast<std::uint64_t>(value), 8); }

void MessagePackWriter::Count(std::size_t count, unsigned few, std::size_t fewEnd, unsigned many) {
    if (count < fewEnd) return Byte(few | static_cast<unsigned>(count));
    if (count <= 0xFFFF) return Big(many, count, 2);
    Big(many + 1, count, 4);
}
void MessagePackWriter::WriteListHeader(std::size_t count) { Count(count, 0x90, 16, 0xDC); }
void MessagePackWriter::WriteMapHeader(std::size_t count) { Count(count, 0x80, 16, 0xDE); }

void MessagePackWriter::WriteText(std::string_view text) {
    if (text.size() >= 32 && text.size() <= 0xFF) {
        Big(0xD9, text.size(), 1);
    } else {
        Count(text.size(), 0xA0, 32, 0xDA);
    }
    _bytes += text;
}

void MessagePackWriter::WriteTime(DateTime time) {
    std::int64_t seconds = time.Ticks / TimeSpan::TicksPerSecond - SecondsBefore1970;
    auto nanoseconds = static_cast<std::uint64_t>(time.Ticks % TimeSpan::TicksPerSecond * 100);
    if (seconds >> 34 != 0) {
        Big(0xC7, 12, 1);
        Big(0xFF, nanoseconds, 4);
        for (int shift = 56; shift >= 0; shift -= 8) Byte(static_cast<unsigned>(seconds >> shift & 0xFF));
        return;
    }
    std::uint64_t both = nanoseconds << 34 | static_cast<std::uint64_t>(seconds);
    bool isShort = both >> 32 == 0;
    Byte(isShort ? 0xD6 : 0xD7);
    Big(0xFF, both, isShort ? 4 : 8);
}

void MessagePackReader::Fail(const char* expected) const {
    throw MessagePackError(_at >= _bytes.size()
                               ? std::string("The data ends where ") + expected + " is expected"
                               : "At byte " + std::to_string(_at) + " " + expected + " is expected, not code " +
                                     std::to_string(static_cast<unsigned char>(_bytes[_at])));
}

unsigned MessagePackReader::Peek() const {
    if (IsAtEnd()) Fail("a value");
    return static_cast<unsigned char>(_bytes[_at]);
}

std::string_view MessagePackReader::Take(std::uint64_t count) {
    if (count > _bytes.size() - _at) throw MessagePackError("The data ends inside a value");
    std::string_view taken = _bytes.substr(_at, count);
    _at += count;
    return taken;
}

std::uint64_t MessagePackReader::Big(int size) {
    std::uint64_t value = 0;
    for (char byte : Take(static_cast<std::uint64_t>(size))) value = value << 8 | static_cast<unsigned char>(byte);
    return value;
}

bool MessagePackReader::TryReadNil() {
    if (Peek() != 0xC0) return false;
    ++_at;
    return true;
}

bool MessagePackReader::ReadBool() {
    unsigned code = Peek();
    if (code != 0xC2 && code != 0xC3) Fail("true or false");
    ++_at;
    return code == 0xC3;
}

std::int64_t MessagePackReader::ReadInteger() {
    unsigned code = Peek();
    if (code < 0x80 || code >= 0xE0) {
        ++_at;
        return static_cast<std::int8_t>(code);
    }
    if (code < 0xCC || code > 0xD3) Fail("a whole number");
    ++_at;
    int size = 1 << (code & 3);
    std::uint64_t value = Big(size);
    if (code < 0xD0) {
        if (value > static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max())) {
            throw MessagePackError("A number is too large");
        }
        return static_cast<std::int64_t>(value);
    }
    int unused = 64 - size * 8;
    return static_cast<std::int64_t>(value << unused) >> unused;
}

std::int32_t MessagePackReader::ReadInt32() {
    std::int64_t value = ReadInteger();
    if (value != static_cast<std::int32_t>(value)) throw MessagePackError("A number doesn't fit into 32 bits");
    return static_cast<std::int32_t>(value);
}

double MessagePackReader::ReadNumber() {
    unsigned code = Peek();
    if (code != 0xCA && code != 0xCB) return static_cast<double>(ReadInteger());
    ++_at;
    if (code == 0xCB) return std::bit_cast<double>(Big(8));
    return static_cast<double>(std::bit_cast<float>(static_cast<std::uint32_t>(Big(4))));
}

std::string_view MessagePackReader::ReadText() {
    unsigned code = Peek();
    std::uint64_t size = code & 0x1F;
    if (code >= 0xD9 && code <= 0xDB) {
        ++_at;
        size = Big(1 << (code - 0xD9));
    } else if (code >= 0xA0 && code < 0xC0) {
        ++_at;
    } else {
        Fail("a text");
    }
    return Take(size);
}

DateTime MessagePackReader::ReadTime() {
    unsigned code = Peek();
    std::uint64_t size = code == 0xD6 ? 4 : code == 0xD7 ? 8 : 12;
    if (code != 0xD6 && code != 0xD7 && code != 0xC7) Fail("a time");
    ++_at;
    if ((code == 0xC7 && Big(1) != 12) || Big(1) != 0xFF) throw MessagePackError("A time is expected");
    std::uint64_t nanoseconds = 0;
    std::int64_t seconds = 0;
    if (size == 12) {
        nanoseconds = Big(4);
        seconds = static_cast<std::int64_t>(Big(8));
    } else {
        std::uint64_t both = Big(static_cast<int>(size));
        nanoseconds = both >> 34;
        seconds = static_cast<std::int64_t>(both & 0x3FFFFFFFF);
    }
    if (nanoseconds >= 1'000'000'000 || seconds < -SecondsBefore1970 || seconds > LastSecond - SecondsBefore1970) {
        throw MessagePackError("A time lies outside the calendar");
    }
    return {(seconds + SecondsBefore1970) * TimeSpan::TicksPerSecond + static_cast<std::int64_t>(nanoseconds / 100)};
}

std::size_t MessagePackReader::Count(unsigned few, std::size_t fewEnd, unsigned many, std::size_t smallest,
                                     const char* expected) {
    unsigned code = Peek();
    std::uint64_t count = code - few;
    if (code == many || code == many + 1) {
        ++_at;
        count = Big(code == many ? 2 : 4);
    } else if (code >= few && code < few + fewEnd) {
        ++_at;
    } else {
        Fail(expected);
    }
    if (count > (_bytes.size() - _at) / smallest) throw MessagePackError("The data ends inside a list");
    return count;
}
std::size_t MessagePackReader::ReadListHeader() { return Count(0x90, 16, 0xDC, 1, "a list"); }
std::size_t MessagePackReader::ReadMapHeader() { return Count(0x80, 16, 0xDE, 2, "a map"); }

void MessagePackReader::Skip() {
    for (std::uint64_t left = 1; left > 0; --left) {  // without recursion, as the data may be nested to any depth
        unsigned code = Peek();
        if (code < 0x80 || code >= 0xE0 || code == 0xC0 || code == 0xC2 || code == 0xC3) {
            ++_at;
        } else if (code < 0x90 || code == 0xDE || code == 0xDF) {
            left += 2 * ReadMapHeader();
        } else if (code < 0xA0 || code == 0xDC || code == 0xDD) {
            left += ReadListHeader();
        } else if (code < 0xC0 || (code >= 0xD9 && code <= 0xDB)) {
            ReadText();
        } else if (code >= 0xCA && code <= 0xD3) {
            ReadNumber();
        } else if (code >= 0xD4 && code <= 0xD8) {  // an extension of 1, 2, 4, 8 or 16 bytes, and its kind
            ++_at;
            Take((std::uint64_t{1} << (code - 0xD4)) + 1);
        } else if (code >= 0xC4 && code <= 0xC9) {  // bytes, and longer extensions
            ++_at;
            bool isExtension = code >= 0xC7;
            std::uint64_t size = Big(1 << (code - (isExtension ? 0xC7 : 0xC4)));
            Take(size + (isExtension ? 1 : 0));
        } else {
            Fail("a value");
        }
    }
}

}  // namespace engine
