#include "engine/ui/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

#include "engine/ui/Image.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

constexpr int MeasureSize = 64;  // pixels; letters are measured at this size, so the layout doesn't depend on the
                                 // window's size

struct Look {
    float Size, Spacing = 0;  // Spacing: a fixed width for every letter
    FontStyle Style;
    Color Tint;
    bool HasTint = false, IsSlanted = false;
};

bool ReadColor(std::string_view text, Color& color) {
    if (text.starts_with('"')) text = text.substr(1, text.size() - 2);
    struct Named {
        std::string_view Name;
        std::uint32_t Bits;
    };
    for (Named named : {Named{"white", 0xFFFFFFFF},
                        {"red", 0xFF0000FF},
                        {"green", 0x00FF00FF},
                        {"yellow", 0xFFEB04FF},
                        {"black", 0xFF}}) {
        if (text == named.Name) text = {};
        if (text.empty()) {
            color = {static_cast<float>(named.Bits >> 24) / 255, static_cast<float>(named.Bits >> 16 & 255) / 255,
                     static_cast<float>(named.Bits >> 8 & 255) / 255, 1};
            return true;
        }
    }
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    std::uint32_t bits = 0;
    if (std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16).ptr != text.data() + text.size())
        return false;
    if (text.size() == 7) bits = bits << 8 | 255;
    color = {static_cast<float>(bits >> 24) / 255, static_cast<float>(bits >> 16 & 255) / 255,
             static_cast<float>(bits >> 8 & 255) / 255, static_cast<float>(bits & 255) / 255};
    return true;
}

float AdvanceOf(const Look& look, char32_t letter) {
    if (look.Spacing > 0) return look.Spacing;
    return Font::Advance(look.Style, MeasureSize, letter) * look.Size / MeasureSize;
}

}  // namespace

DESCRIBE_DERIVED(Text, Graphic, Value, Size, Style, Align, Upright, Wraps, HasTags, Outline, Sprites)

void Text::SetText(std::string_view text) {
    if (Value != text) Value.assign(text);
}
void Text::SetNumber(std::string_view before, std::int64_t number, std::string_view after) {
    char digits[24];
    auto end = std::to_chars(digits, digits + sizeof(digits), number).ptr;
    Value.assign(before).append(digits, end).append(after);
}

/// Goes through a text once and breaks it into lines, and those into pieces with the same look.
class Text::Breaker {
public:
    Breaker(Broken& broken, bool hasTags)
        : _broken(broken), _text(broken.Of), _hasTags(hasTags), _look{broken.Size, 0, broken.Style, {}, false, false} {}

    void Run() {
        while (_at < _text.size()) {
            if (_hasTags && _text[_at] == '<' && ReadTag()) continue;
            const std::size_t before = _at;
            const char32_t letter = NextLetter(_text, _at);
            if (letter == '\n') {
                EndPiece(before, _x);
                EndLine();
                _pieceFrom = _at;
                continue;
            }
            if (letter == ' ') _blank = {before, _pieceFrom, _broken.Pieces.size(), _x, _look, _outer};
            const float advance = AdvanceOf(_look, letter);
            if (_x + advance > _broken.Width && _x > 0 && letter != ' ') {
                BreakLine(before);
            } else {
                _x += advance;
            }
        }
        EndPiece(_text.size(), _x);
        EndLine();
    }

private:
    /// The state at a blank.
    struct Blank {
        std::size_t At = std::string::npos, PieceFrom = 0, Pieces = 0;
        float X = 0;
        Look Now;
        std::vector<Look> Outer;
    };

    void EndPiece(std::size_t to, float toX) {
        if (to <= _pieceFrom) return;
        const bool isFirst = _broken.Pieces.size() == _lineFirst;
        const float from = isFirst ? 0 : _broken.Pieces.back().X + _broken.Pieces.back().Width;
        _broken.Pieces.push_back({_pieceFrom, to, from, toX - from, _look.Size, _look.Spacing, _look.Style, _look.Tint,
                                  _look.HasTint, _look.IsSlanted, -1});
    }
    void EndLine() {
        float height = 0, width = 0;
        for (std::size_t i = _lineFirst; i < _broken.Pieces.size(); ++i) {
            height = std::max(height, _broken.Pieces[i].Size);
            width = _broken.Pieces[i].X + _broken.Pieces[i].Width;
        }
        if (height == 0) height = _look.Size;
        _broken.Lines.push_back({_lineFirst, _broken.Pieces.size(), width, height * 1.22f});
        _lineFirst = _broken.Pieces.size();
        _x = 0;
        _blank.At = std::string::npos;
    }
    /// At the line's last blank, even if tags followed; without one, before the letter that doesn't fit.
    void BreakLine(std::size_t letter) {
        if (_blank.At == std::string::npos) {
            EndPiece(letter, _x);
            _at = _pieceFrom = letter;
        } else {
            _broken.Pieces.resize(_blank.Pieces);
            _pieceFrom = _blank.PieceFrom;
            _look = _blank.Now;
            _outer = _blank.Outer;
            EndPiece(_blank.At, _blank.X);
            _at = _pieceFrom = _blank.At + 1;
        }
        EndLine();
    }

    /// False: a single "<" is just a letter.
    bool ReadTag() {
        const std::size_t close = _text.find('>', _at);
        if (close == std::string::npos) return false;
        const std::string_view tag = std::string_view(_text).substr(_at + 1, close - _at - 1);
        const std::size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = equals == std::string_view::npos ? "" : tag.substr(equals + 1);
        if (name.starts_with('/')) {
            EndPiece(_at, _x);
            if (!_outer.empty()) {
                _look = _outer.back();
                _outer.pop_back();
            }
        } else if (name == "sprite") {
            EndPiece(_at, _x);
            AddSprite(value);
        } else {
            Look next = _look;
            if (!Change(next, name, value)) return false;
            EndPiece(_at, _x);
            _outer.push_back(std::exchange(_look, next));
        }
        _at = _pieceFrom = close + 1;
        return true;
    }
    static float ReadNumber(std::string_view digits) {
        float result = 0;
        std::from_chars(digits.data(), digits.data() + digits.size(), result);
        return result;
    }
    /// False: there is no such tag.
    bool Change(Look& look, std::string_view name, std::string_view value) const {
        if (name == "b") {
            look.Style = FontStyle::Bold;
        } else if (name == "i") {
            look.IsSlanted = true;
        } else if (name == "color" || name.starts_with('#')) {
            if (name.starts_with('#')) value = name;
            const float alpha = look.Tint.A;
            look.HasTint = ReadColor(value, look.Tint) || look.HasTint;
            if (value.size() == 7) look.Tint.A = std::min(alpha, 1.0f);
        } else if (name == "alpha") {
            engine::Color parsed;
            if (ReadColor("#000000" + std::string(value.substr(value.starts_with('#') ? 1 : 0)), parsed))
                look.Tint.A = parsed.A;
        } else if (name == "size") {
            look.Size = value.ends_with('%') ? _broken.Size * ReadNumber(value) / 100 : ReadNumber(value);
        } else if (name == "mspace") {
            look.Spacing = ReadNumber(value) * (value.ends_with("em") ? look.Size : 1);
        } else {
            return false;
        }
        return true;
    }
    void AddSprite(std::string_view value) {  // <sprite=0 color=#rrggbb>
        const float width = _look.Size * 1.1f;
        engine::Color tint = _look.Tint;
        bool hasTint = _look.HasTint;
        const std::size_t color = value.find("color=");
        if (color != std::string_view::npos) hasTint = ReadColor(value.substr(color + 6), tint);
        const int sprite = static_cast<int>(ReadNumber(value));
        _broken.Pieces.push_back({_at, _at, _x, width, _look.Size, 0, _look.Style, tint, hasTint, false, sprite});
        _x += width;
    }

    Broken& _broken;
    const std::string& _text;
    const bool _hasTags;
    std::size_t _at = 0, _pieceFrom = 0;
    std::size_t _lineFirst = 0;  // piece
    float _x = 0;                // canvas units, in the line
    Look _look;
    std::vector<Look> _outer;  // of the enclosing tags
    Blank _blank;              // the last one in the line
};

const Text::Broken& Text::Break(float width) const {
    if (!Wraps) width = 1e9f;
    for (const Broken& known : _broken) {
        if (known.Width == width && known.Size == Size && known.Style == Style && known.Of == Value) return known;
    }
    Broken& broken = width >= 1e8f ? _broken[0] : _broken[1];
    broken.Of = Value;
    broken.Width = width;
    broken.Size = Size;
    broken.Style = Style;
    broken.Pieces.clear();
    broken.Lines.clear();
    Breaker(broken, HasTags).Run();
    return broken;
}

float Text::PreferredWidth() const {
    float width = 0;
    for (const Line& line : Break(1e9f).Lines) width = std::max(width, line.Width);
    return std::ceil(width) + 1;
}
float Text::PreferredHeight(float width) const {
    float height = 0;
    for (const Line& line : Break(width).Lines) height += line.Height;
    return std::ceil(height);
}

void Text::Draw(UiBatch& batch) const {
    if (Value.empty()) return;
    engine::Rect rect = Rect().LocalRect();
    const Broken& broken = Break(rect.Size.x);
    float height = 0;
    for (const Line& line : broken.Lines) height += line.Height;
    float y = rect.Max().y;
    if (Upright == TextAlign::Centre) y -= (rect.Size.y - height) / 2;
    if (Upright == TextAlign::Right) y -= rect.Size.y - height;
    float scale = batch.PixelsPerUnit();
    auto snap = [scale](float value) { return std::round(value * scale) / scale; };
    for (const Line& line : broken.Lines) {
        float left = rect.Min.x;
        if (Align == TextAlign::Centre) left += (rect.Size.x - line.Width) / 2;
        if (Align == TextAlign::Right) left += rect.Size.x - line.Width;
        float foot = snap(y - line.Height * 0.5f - line.Height / 1.22f * 0.36f);
        for (std::size_t i = line.First; i < line.Last; ++i) {
            const Piece& piece = broken.Pieces[i];
            engine::Color color = piece.HasTint ? piece.Tint : Color;
            color.A = Color.A * piece.Tint.A;
            if (piece.Sprite >= 0) {
                if (static_cast<std::size_t>(piece.Sprite) >= Sprites.size()) continue;
                const SpriteDrawing* sprite = DrawingOf(Sprites[static_cast<std::size_t>(piece.Sprite)]);
                if (sprite == nullptr) continue;
                int pixels = std::max(static_cast<int>(std::lround(piece.Size * scale)), 4);
                if (!piece.HasTint) color = sprite->Tone;
                batch.DrawGlyph(DrawIcon(sprite->Path, pixels),
                                {left + piece.X + piece.Size * 0.55f, foot + piece.Size * 0.36f}, Vector2{piece.Size},
                                color);
                continue;
            }
            int pixels = std::max(static_cast<int>(std::lround(piece.Size * scale)), 4);
            Look look{piece.Size, piece.Spacing, piece.Style, {}, false, false};
            for (int pass = Outline > 0 ? 0 : 1; pass < 2; ++pass) {
                float x = left + piece.X;
                for (std::size_t at = piece.From; at < piece.To;) {
                    char32_t letter = NextLetter(broken.Of, at);
                    const Glyph& glyph = Font::Get(piece.Style, pixels, letter);
                    float advance = AdvanceOf(look, letter);
                    Vector2 pen{snap(x + (piece.Spacing > 0 ? (advance - glyph.Advance / scale) / 2 : 0)), foot};
                    if (pass == 1) {
                        batch.DrawGlyph(glyph, pen, color, piece.IsSlanted ? 0.2f : 0);
                    } else {
                        float rim = std::max(piece.Size * 0.06f, 1 / scale);
                        for (Vector2 off : {Vector2{rim, 0}, {-rim, 0}, {0, rim}, {0, -rim * 1.4f}}) {
                            batch.DrawGlyph(glyph, pen + off, {0.03f, 0.04f, 0.08f, color.A * Outline * 0.6f});
                        }
                    }
                    x += advance;
                }
            }
        }
        y -= line.Height;
    }
}

}  // namespace engine
