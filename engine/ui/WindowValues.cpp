/*
 * Turns the JSON values of a window's description into settings of a node and its widgets.
 * SetField looks a name up in one table, whose functions add the widget that is needed and read
 * the value into it with the Read overload for the member's type. Names of colours, letter sizes
 * and icons are resolved through the theme, which is loaded at first use and shared until it is
 * forgotten. A value that doesn't fit ends in an exception with file and line, so settings made
 * before it stay on the node.
 */
#include "engine/ui/WindowValues.h"

#include <cstdlib>
#include <memory>

#include "engine/base/JsonReader.h"
#include "engine/container/Query.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Content.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/SegmentedBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/VideoPlayer.h"
#include "engine/ui/Windows.h"

namespace engine {
namespace {

using Kind = JsonValue::Kind;

// The pointer is allocated once and never destroyed, so it doesn't depend on the order in which
// statics end. It is null until a theme has been loaded completely.
std::unique_ptr<Theme>& LoadedTheme() {
    static auto& theme = *new std::unique_ptr<Theme>;
    return theme;
}

// Set is a plain function pointer, so the lambdas in the table can't capture anything; all they
// need comes in as arguments.
struct Field {
    std::string_view Name, Takes;
    void (*Set)(SceneObject&, const JsonValue&, const WindowValues&);
};

/// Adds the widget if the node doesn't have one yet, and sets one of its members.
template <class Widget, auto Member> void Put(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    // The member's type chooses the overload of Read, and with it which values are accepted.
    values.Read(value, object.GetOrAdd<Widget>()->*Member);
}
/// Sets a value whose name two widgets share: in the first one if the node has it, otherwise in the second.
template <class First, auto FirstMember, class Second, auto SecondMember>
void PutEither(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    // The choice depends on what the node has at this moment, so the order of the fields counts:
    // "radius" after "mask" rounds the mask, but before it, it adds an image and rounds that.
    if (First* first = object.Get<First>()) return values.Read(value, first->*FirstMember);
    Put<Second, SecondMember>(object, value, values);
}
/// Sets a member of the node's graphic: text, picture or bar; adds an image if it has none yet.
template <auto Member> void PutGraphic(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    Graphic* graphic = object.GetUiTransform()->Parts.Graphic;
    // The cast gives both branches the type Graphic&, so a text or bar that is already there is
    // used as it is and no image is added beside it.
    values.Read(value, (graphic == nullptr ? static_cast<Graphic&>(*object.GetOrAdd<Image>()) : *graphic).*Member);
}

// Looks for the words anywhere in the text: "topLeft" gives 0, 1, "bottom" gives 0.5, 0, and
// "centre" matches none of them and gives 0.5, 0.5. Left and right are tried in both spellings, as
// they may stand alone or follow another word.
void PutCorner(SceneObject& object, const JsonValue& value, const WindowValues&) {
    auto has = [&](const char* word) { return value.Text.find(word) != std::string::npos; };
    UiTransform& rect = *object.GetUiTransform();
    const float x = has("left") || has("Left") ? 0 : has("right") || has("Right") ? 1 : 0.5f;
    const float y = has("bottom") ? 0 : has("top") ? 1 : 0.5f;
    // Anchors and pivot share one point, so the node's corner lies on the same corner of its
    // parent when x and y are 0. This also replaces a stretch or pivot set earlier.
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {x, y};
}
void Stretch(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    UiTransform& rect = *object.GetUiTransform();
    // Whatever isn't text fills the parent both ways, with a number as the margin and otherwise
    // none.
    if (value.Is != Kind::Text) return rect.Stretch(value.Is == Kind::Number ? values.As<float>(value) : 0);
    // Only this axis is changed, so the other keeps the anchors and size that it has: "x" after
    // "at": "top" makes a bar across the upper edge.
    const int axis = value.Text == "x" ? 0 : 1;
    rect.AnchorMin[axis] = 0;
    rect.AnchorMax[axis] = 1;
    rect.SizeDelta[axis] = 0;
}
// The axis is a template argument, so that each axis has a function of its own whose address fits
// the table.
template <int Axis> void PutPlace(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    values.Read(value, object.GetUiTransform()->AnchoredPosition[Axis]);
}
template <int Axis> void PutSize(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    values.Read(value, object.GetUiTransform()->SizeDelta[Axis]);
}

void PutPivot(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    values.Read(value, object.GetUiTransform()->Pivot);
}

void PutIcon(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    Image& image = *object.GetOrAdd<Image>();
    image.Sprite = Sprite(value.Text);
    // Checked at once, so that a misspelt name is reported with its line.
    if (DrawingOf(image.Sprite) == nullptr) values.Fail(value.Line, "the theme has no icon \"" + value.Text + "\"");
}
void PutLetterSize(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    Text& text = *object.GetOrAdd<Text>();
    if (value.Is != Kind::Text) return values.Read(value, text.Size);
    const auto found = Theme::Get().Sizes.find(value.Text);
    // Fail throws, so the line below is never reached without an entry.
    if (found == Theme::Get().Sizes.end()) values.Fail(value.Line, "the theme has no size \"" + value.Text + "\"");
    text.Size = found->second;
}
// Four numbers go round from the left: left, top, right, bottom. Otherwise 12 gives 12 on all
// sides, and [12, 4] gives 12 left and right and 4 above and below; a list of any other length is
// refused by Read.
void PutPadding(SceneObject& object, const JsonValue& value, const WindowValues& values) {
    LayoutGroup& layout = *object.GetOrAdd<LayoutGroup>();
    if (value.Items.size() == 4) {
        values.Read(value.Items[0], layout.Left);
        values.Read(value.Items[1], layout.Top);
        values.Read(value.Items[2], layout.Right);
        values.Read(value.Items[3], layout.Bottom);
    } else {
        const Vector2 pad = values.As<Vector2>(value);
        layout.Left = layout.Right = pad.x;
        layout.Top = layout.Bottom = pad.y;
    }
}

// The one list of field names: SetField searches it and Describe prints it, so a new field needs
// only an entry here. Names must differ, as the first match is taken.
const Field Fields[] = {
    // the node's place in its parent
    {"at", "a corner or edge of the parent, to which x and y count: topLeft, bottom, centre", &PutCorner},
    {"stretch", "as large as the parent: true, a margin in pixels, \"x\" or \"y\"", &Stretch},
    {"x", "pixels", &PutPlace<0>},
    {"y", "pixels, upwards", &PutPlace<1>},
    {"w", "pixels", &PutSize<0>},
    {"h", "pixels", &PutSize<1>},
    {"pivot", "[x, y] from 0 to 1: the point of the node that stands at x and y", &PutPivot},
    {"turn", "degrees",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         object.GetUiTransform()->SetLocalRotation(FromEuler({0, 0, values.As<float>(value)}));
     }},
    {"scale", "a factor",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         object.GetUiTransform()->SetLocalScale(Vector3{values.As<float>(value)});
     }},

    // its look
    {"color", "of the theme, \"ink\" or \"ink*0.5\", or \"#rrggbb\"", &PutGraphic<&Graphic::Color>},
    {"color2", "at the lower edge; color is then that of the upper one", &Put<Image, &Image::Bottom>},
    {"radius", "pixels, of the corners", &PutEither<Mask, &Mask::Radius, Image, &Image::Radius>},
    {"border", "pixels", &Put<Image, &Image::Border>},
    {"borderColor", "a colour", &Put<Image, &Image::BorderColor>},
    {"shadow", "pixels", &Put<Image, &Image::Shadow>},
    {"ring", "pixels: the width of a ring", &PutEither<SegmentedBar, &SegmentedBar::Width, Image, &Image::RingWidth>},
    {"dashes", "a number of dashes", &Put<Image, &Image::Dashes>},
    {"count", "a bar's number of segments", &Put<SegmentedBar, &SegmentedBar::SegmentCount>},
    {"removed", "a bar's segments that are missing", &Put<SegmentedBar, &SegmentedBar::RemovedSegments>},
    {"clip", "a moving picture, which plays at once and again and again",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         VideoPlayer& player = *object.GetOrAdd<VideoPlayer>();
         player.Clip = VideoClip(value.Text);
         player.PlaysAtOnce = player.Loops = true;
     }},
    {"icon", "one of the theme's", &PutIcon},
    {"picture", "a painted one of content/pictures",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         object.GetOrAdd<Image>()->Sprite = Sprite(value.Text);
     }},
    {"keepsAspect", "false: an icon fills its whole place", &Put<Image, &Image::KeepsAspect>},
    {"sprites", "a list of icons: <sprite=0> in the text, and so on",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         ReadJson(value.Source, values.File(), object.GetOrAdd<Text>()->Sprites);
     }},
    {"fill", "how an image fills by its amount",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         ReadJson(value.Source, values.File(), object.GetOrAdd<Image>()->Fill);
     }},
    {"amount", "0 to 1", &Put<Image, &Image::Amount>},
    {"text", "as it stands", &Put<Text, &Text::Value>},
    {"term", "a text of content/terms", &Put<LocalizedLabel, &LocalizedLabel::Term>},
    {"size", "pixels, or a size of the theme: of the letters", &PutLetterSize},
    {"bold", "true or false",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         // Style holds a single value, so "bold" and "mono" replace each other and the later one
         // stands.
         object.GetOrAdd<Text>()->Style = value.Flag ? FontStyle::Bold : FontStyle::Plain;
     }},
    {"mono", "true: all digits are equally wide",
     [](SceneObject& object, const JsonValue&, const WindowValues&) {
         object.GetOrAdd<Text>()->Style = FontStyle::Mono;
     }},
    {"wrap", "true or false", &Put<Text, &Text::Wraps>},
    {"outline", "pixels", &Put<Text, &Text::Outline>},
    {"align", "start, centre or end: a text's lines, or what is in a row or column",
     &PutEither<Text, &Text::Align, LayoutGroup, &LayoutGroup::AlignX>},
    {"alignY", "start, centre or end", &PutEither<Text, &Text::Upright, LayoutGroup, &LayoutGroup::AlignY>},
    {"touch", "whether it takes touches", &PutGraphic<&Graphic::IsTouchable>},
    {"drawn", "whether it is seen", &PutGraphic<&Graphic::IsDrawn>},
    {"uncut", "true: masks around it don't cut it",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         // Called first because it adds an image if the node has no graphic; without it the
         // pointer below could be null. The value it stores is then turned round, as uncut: true
         // means IsCutByMasks false.
         PutGraphic<&Graphic::IsCutByMasks>(object, value, values);
         object.GetUiTransform()->Parts.Graphic->IsCutByMasks = !value.Flag;
     }},
    {"alpha", "0 to 1, for it and all in it", &Put<CanvasGroup, &CanvasGroup::Alpha>},
    {"fade", "seconds in which it comes, and goes", &Put<CanvasGroup, &CanvasGroup::FadeTime>},
    {"blocks", "whether it and all in it take touches", &Put<CanvasGroup, &CanvasGroup::BlocksTouches>},
    {"mask", "cuts what is in it: true, or the radius of its corners in pixels",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         // A number is the radius; true gives square corners.
         object.GetOrAdd<Mask>()->Radius = value.Is == Kind::Number ? values.As<float>(value) : 0;
     }},
    {"order", "a whole number: higher ones are drawn later",
     [](SceneObject& object, const JsonValue& value, const WindowValues& values) {
         Canvas& canvas = *object.GetOrAdd<Canvas>();
         // Without this, a canvas inside another is drawn in its place among its siblings and its
         // Order has no effect.
         canvas.OverridesSorting = true;
         values.Read(value, canvas.Order);
     }},

    // its behaviour
    {"min", "a slider's least value, or a node's least size in a row, column or grid: [w, h] in pixels",
     &PutEither<Slider, &Slider::Min, LayoutElement, &LayoutElement::Min>},
    {"max", "a slider's greatest value", &Put<Slider, &Slider::Max>},
    {"horizontal", "true: it scrolls sideways",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         ScrollView& scroll = *object.GetOrAdd<ScrollView>();
         scroll.IsHorizontal = value.Flag;
         // The two directions exclude each other: false makes it scroll up and down.
         scroll.IsVertical = !value.Flag;
     }},
    {"on", "whether a toggle is on", &Put<Toggle, &Toggle::IsOn>},

    // how it places its children
    {"gap", "pixels", &Put<LayoutGroup, &LayoutGroup::Gap>},
    {"pad", "pixels: one number, [x, y], or [left, top, right, bottom]", &PutPadding},
    {"expand", "true, \"x\" or \"y\": what is in it shares the room that is left",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         LayoutGroup& group = *object.GetOrAdd<LayoutGroup>();
         // Each axis is switched off only by the other's name: "x" shares out the width alone, "y"
         // the height alone, and true, being neither, both.
         group.ExpandsWidth = value.Text != "y";
         group.ExpandsHeight = value.Text != "x";
     }},
    {"cell", "[w, h] in pixels, in a grid", &Put<LayoutGroup, &LayoutGroup::Cell>},
    {"columns", "a number, in a grid", &Put<LayoutGroup, &LayoutGroup::Columns>},

    // how a row, column or grid places it
    {"pref", "[w, h] in pixels", &Put<LayoutElement, &LayoutElement::Preferred>},
    {"flex", "[w, h]: its share of the room that is left", &Put<LayoutElement, &LayoutElement::Flexible>},
    {"free", "true: its parent doesn't place it", &Put<LayoutElement, &LayoutElement::IsIgnored>},
    {"fit", "true, \"x\" or \"y\": as large as what is in it",
     [](SceneObject& object, const JsonValue& value, const WindowValues&) {
         LayoutElement& element = *object.GetOrAdd<LayoutElement>();
         // As for "expand": "x" fits the width only, "y" the height only, and true both.
         element.FitsWidth = value.Text != "y";
         element.FitsHeight = value.Text != "x";
     }},
    {"aspect", "width to height", &Put<LayoutElement, &LayoutElement::Aspect>},
};

const Query s_fields{"windowFields", "the fields that a node of a window may have",
                     [](IObjectResolver&, std::string_view) { return WindowValues::Describe(); }};

}  // namespace

// Loads the theme at the first call. If reading throws, nothing has been stored, so the next call
// tries again.
const Theme& Theme::Get() {
    if (LoadedTheme() != nullptr) return *LoadedTheme();
    auto theme = std::make_unique<Theme>();  // kept only once it is complete
    // Without a file an empty theme is stored, and the file isn't looked for again until Forget is
    // called.
    if (!Content::Exists(File)) return *(LoadedTheme() = std::move(theme));
    const std::string file = "content/" + std::string(File), text = Content::Read(File);
    JsonValue root = JsonValue::Parse(text, file);
    if (const JsonValue* colors = root.Find("colors")) {
        // Read straight from the JSON and not by WindowValues::Read, which looks names up with
        // Theme::Get: as the theme isn't stored yet, that would start loading it again. So a
        // colour here can't refer to another one of the theme.
        for (const JsonValue& value : colors->Members) ReadJson(value.Source, file, theme->Colors[value.Name]);
    }
    if (const JsonValue* sizes = root.Find("sizes")) {
        for (const JsonValue& value : sizes->Members) theme->Sizes[value.Name] = static_cast<float>(value.Number);
    }
    if (const JsonValue* icons = root.Find("icons")) {
        for (const JsonValue& value : icons->Members) theme->Icons[value.Name].Path = value.Text;
    }
    if (const JsonValue* kinds = root.Find("kinds")) {
        for (const JsonValue& value : kinds->Members) theme->Kinds[value.Name] = value;
    }
    return *(LoadedTheme() = std::move(theme));
}
// Destroys the theme, so references from Get, and to anything in it, must not be kept beyond this
// call. The next Get reads the file again.
void Theme::Forget() { LoadedTheme().reset(); }

// Always throws, which is why callers go on without a return after it. The message reads like
// "name.json:12: a number is expected".
void WindowValues::Fail(int line, const std::string& message) const {
    throw JsonError(*_file + ":" + std::to_string(line) + ": " + message);
}

// False means only that the name is unknown, which is left to the caller; a known name with a
// wrong value throws instead.
bool WindowValues::SetField(SceneObject& object, const JsonValue& value) const {
    for (const Field& field : Fields) {
        if (field.Name != value.Name) continue;
        field.Set(object, value, *this);
        return true;
    }
    return false;
}

std::vector<std::string> WindowValues::Describe() {
    std::vector<std::string> lines;
    for (const Field& field : Fields) lines.push_back(std::string(field.Name) + ": " + std::string(field.Takes));
    return lines;
}

void WindowValues::Read(const JsonValue& value, float& to) const {
    if (value.Is != Kind::Number) Fail(value.Line, "a number is expected");
    to = static_cast<float>(value.Number);
}
// Goes through float, so fractions are cut off towards zero, 2.7 to 2 and -2.7 to -2, and whole
// numbers above 16777216 may lose their last digits.
void WindowValues::Read(const JsonValue& value, int& to) const { to = static_cast<int>(As<float>(value)); }

// A single number stands for both: 5 gives 5, 5. A list must have exactly two items, and each must
// be a number.
void WindowValues::Read(const JsonValue& value, Vector2& to) const {
    if (value.Is != Kind::Number && value.Items.size() != 2) Fail(value.Line, "two numbers are expected");
    to = value.Is == Kind::Number ? Vector2{As<float>(value)}
                                  : Vector2{As<float>(value.Items[0]), As<float>(value.Items[1])};
}

void WindowValues::Read(const JsonValue& value, Color& to) const {
    // Only names belong to the theme; "#rrggbb" and values that aren't text go to the general
    // reader.
    if (value.Is != Kind::Text || value.Text.starts_with('#')) return ReadJson(value.Source, *_file, to);
    const auto alpha = value.Text.find('*');
    // For "ink*0.5" the star is at 3, so "ink" is looked up. Without a star alpha is npos, and
    // substr takes the whole text.
    const auto found = Theme::Get().Colors.find(std::string_view(value.Text).substr(0, alpha));
    if (found == Theme::Get().Colors.end()) Fail(value.Line, "the theme has no colour \"" + value.Text + "\"");
    to = found->second;
    // Multiplies the theme's own opacity instead of replacing it: a colour with A 0.8 and "*0.5"
    // gives 0.4. The change is made to the copy in to, so the theme keeps its colour.
    if (alpha != std::string::npos) to.A *= std::strtof(value.Text.c_str() + alpha + 1, nullptr);
}

// Serves both directions, so the words for either are accepted: "left" and "top" are both the
// start, "right" and "bottom" both the end.
void WindowValues::Read(const JsonValue& value, LayoutAlign& to) const {
    const std::string& text = value.Text;
    if (text == "start" || text == "left" || text == "top") {
        to = LayoutAlign::Start;
    } else if (text == "centre" || text == "center") {
        to = LayoutAlign::Centre;
    } else if (text == "end" || text == "right" || text == "bottom") {
        to = LayoutAlign::End;
    } else {
        Fail(value.Line, "\"" + text + "\" is not an alignment: start, centre or end");
    }
}
void WindowValues::Read(const JsonValue& value, TextAlign& to) const {
    // A cast by number, so the values of TextAlign must stay in the same order as those of
    // LayoutAlign.
    to = static_cast<TextAlign>(As<LayoutAlign>(value));
}

}  // namespace engine
