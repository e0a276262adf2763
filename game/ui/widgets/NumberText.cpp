#include "game/ui/widgets/NumberText.h"

#include <array>
#include <charconv>

#include "engine/base/Errors.h"
#include "engine/ui/Text.h"

namespace game {
namespace {

class Letters {
public:
    void Add(std::string_view part) {
        if (_count + part.size() > _letters.size()) throw ArgumentOutOfRangeError("The text has more than 64 letters");
        _count += part.copy(_letters.data() + _count, part.size());
    }
    void Add(std::uint64_t number, int digits = 0) {
        char text[20];
        auto length = static_cast<int>(std::to_chars(text, text + sizeof(text), number).ptr - text);
        for (int i = length; i < digits; ++i) Add("0");
        Add({text, static_cast<std::size_t>(length)});
    }
    std::string_view All() const { return {_letters.data(), _count}; }

private:
    std::array<char, 64> _letters;
    std::size_t _count = 0;
};

}  // namespace

void NumberText::CheckSize(double digits) {
    if (!(digits < 1e18)) throw ArgumentOutOfRangeError("The number has too many digits to be shown");
}

void NumberText::Write(Text& text, bool isNegative, std::uint64_t whole, std::uint64_t fraction, int decimals,
                       std::string_view prefix, std::string_view suffix) {
    while (fraction > 0 && fraction % 10 == 0) {
        fraction /= 10;
        --decimals;
    }
    Letters letters;
    letters.Add(prefix);
    if (isNegative) letters.Add("-");
    letters.Add(whole);
    if (fraction > 0) {
        letters.Add(".");
        letters.Add(fraction, decimals);
    }
    letters.Add(suffix);
    text.SetText(letters.All());
}

}  // namespace game
