#include "engine/ui/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/ui/Image.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

constexpr int MeasureSize = 64;  // pixels at which letters are measured: layout must not change with the window's size

struct Look {
    float Size, Spacing = 0;  // Spacing: every letter this wide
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

    std::vector<std::pair<std::string_view, Look>> looks;
    Look look{Size, 0, Style, {}, false, false};
    float x = 0;
    std::size_t lineFirst = 0;
    std::size_t pieceFrom = 0;
    // The last blank of the line: there it is broken when it gets too long, also when tags came since.
    struct {
        std::size_t At = std::string::npos, PieceFrom = 0, Pieces = 0;
        float X = 0;
        Look Now;
        std::vector<std::pair<std::string_view, Look>> Looks;
    } blank;
    auto endPiece = [&](std::size_t to, float toX) {
        if (to <= pieceFrom) return;
        float from = broken.Pieces.size() > lineFirst ? broken.Pieces.back().X + broken.Pieces.back().Width : 0;
        broken.Pieces.push_back({pieceFrom, to, from, toX - from, look.Size, look.Spacing, look.Style, look.Tint,
                                 look.HasTint, look.IsSlanted, -1});
    };
    auto endLine = [&] {
        float height = 0, lineWidth = 0;
        for (std::size_t i = lineFirst; i < broken.Pieces.size(); ++i) {
            height = std::max(height, broken.Pieces[i].Size);
            lineWidth = broken.Pieces[i].X + broken.Pieces[i].Width;
        }
        if (height == 0) height = look.Size;
        broken.Lines.push_back({lineFirst, broken.Pieces.size(), lineWidth, height * 1.22f});
        lineFirst = broken.Pieces.size();
        x = 0;
        blank.At = std::string::npos;
    };

    const std::string& text = broken.Of;
    for (std::size_t at = 0; at < text.size();) {
        if (HasTags && text[at] == '<') {
            std::size_t close = text.find('>', at);
            if (close != std::string::npos) {
                std::string_view tag = std::string_view(text).substr(at + 1, close - at - 1);
                auto equals = tag.find('=');
                std::string_view name = tag.substr(0, equals),
                                 value = equals == std::string_view::npos ? "" : tag.substr(equals + 1);
                Look next = look;
                bool isTag = true;
                int sprite = -1;
                Look mark = look;  // the sprite's
                auto number = [&](std::string_view digits) {
                    float result = 0;
                    std::from_chars(digits.data(), digits.data() + digits.size(), result);
                    return result;
                };
                if (name.starts_with('/')) {
                    if (!looks.empty()) {
                        next = looks.back().second;
                        looks.pop_back();
                    }
                } else if (name == "b" || name == "i") {
                    looks.emplace_back(name, look);
                    if (name == "b") next.Style = FontStyle::Bold;
                    if (name == "i") next.IsSlanted = true;
                } else if (name == "color" || name.starts_with('#')) {
                    looks.emplace_back(name, look);
                    if (name.starts_with('#')) value = name;
                    float alpha = next.Tint.A;
                    next.HasTint = ReadColor(value, next.Tint) || next.HasTint;
                    if (value.size() == 7) next.Tint.A = std::min(alpha, 1.0f);
                } else if (name == "alpha") {
                    engine::Color parsed;
                    std::string full = "#000000" + std::string(value.substr(value.starts_with('#') ? 1 : 0));
                    looks.emplace_back(name, look);
                    if (ReadColor(full, parsed)) next.Tint.A = parsed.A;
                } else if (name == "size") {
                    looks.emplace_back(name, look);
                    next.Size = value.ends_with('%') ? Size * number(value) / 100 : number(value);
                } else if (name == "mspace") {
                    looks.emplace_back(name, look);
                    next.Spacing = number(value) * (value.ends_with("em") ? look.Size : 1);
                } else if (name == "sprite") {  // <sprite=0 color=#rrggbb>
                    sprite = static_cast<int>(number(value));
                    const auto color = value.find("color=");
                    if (color != std::string_view::npos) mark.HasTint = ReadColor(value.substr(color + 6), mark.Tint);
                } else {
                    isTag = false;  // a lone "<" is a letter
                }
                if (isTag) {
                    endPiece(at, x);
                    if (sprite >= 0) {
                        broken.Pieces.push_back({at, at, x, look.Size * 1.1f, look.Size, 0, look.Style, mark.Tint,
                                                 mark.HasTint, false, sprite});
                        x += look.Size * 1.1f;
                    }
                    look = next;
                    at = pieceFrom = close + 1;
                    continue;
                }
            }
        }
        std::size_t before = at;
        char32_t letter = NextLetter(text, at);
        if (letter == '\n') {
            endPiece(before, x);
            endLine();
            pieceFrom = at;
            continue;
        }
        if (letter == ' ') blank = {before, pieceFrom, broken.Pieces.size(), x, look, looks};
        float advance = AdvanceOf(look, letter);
        if (x + advance > width && x > 0 && letter != ' ') {
            if (blank.At != std::string::npos) {
                broken.Pieces.resize(blank.Pieces);
                pieceFrom = blank.PieceFrom;
                look = blank.Now;
                looks = blank.Looks;
                endPiece(blank.At, blank.X);
                at = pieceFrom = blank.At + 1;
            } else {
                endPiece(before, x);
                at = pieceFrom = before;
            }
            endLine();
            continue;
        }
        x += advance;
    }
    endPiece(text.size(), x);
    endLine();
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
