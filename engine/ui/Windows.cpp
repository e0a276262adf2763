#include "engine/ui/Windows.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/JsonReader.h"
#include "engine/base/JsonTree.h"
#include "engine/base/Log.h"
#include "engine/input/InputControls.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Application.h"
#include "engine/render/GlTools.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/storage/Content.h"
#include "engine/ui/Button.h"
#include "engine/ui/CameraView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/SegmentedBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/VideoPlayer.h"

namespace engine {
namespace {

using Kind = JsonValue::Kind;

struct Theme {
    std::map<std::string, Color, std::less<>> Colors;
    std::map<std::string, float, std::less<>> Sizes;  // of letters
    std::map<std::string, SpriteDrawing, std::less<>> Icons;
    std::map<std::string, JsonValue, std::less<>> Kinds;
};

const std::string ThemeFile = "ui/theme.json";

std::unique_ptr<Theme>& LoadedTheme() {
    static auto& theme = *new std::unique_ptr<Theme>;
    return theme;
}

const Theme& TheTheme() {
    auto& theme = LoadedTheme();
    if (theme != nullptr) return *theme;
    theme = std::make_unique<Theme>();
    if (!Content::Exists(ThemeFile)) return *theme;
    std::string text = Content::Read(ThemeFile);
    JsonValue root = JsonValue::Parse(text, "content/" + ThemeFile);
    if (const JsonValue* colors = root.Find("colors")) {
        for (const JsonValue& value : colors->Members)
            ReadJson(value.Source, "content/" + ThemeFile, theme->Colors[value.Name]);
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
    return *theme;
}

/// A node with its kind already taken apart down to a basic one.
struct Node {
    std::string Kind, Name;
    JsonValue Fields;
    std::vector<JsonValue> Children;
    int Line = 0;
};

class Builder {
public:
    explicit Builder(std::string file) : _file(std::move(file)) {}

    SceneObject* Build(const JsonValue& source, Transform* parent) {
        Node node = Expand(source, {}, {});
        SceneObject* object = SceneObject::Create(node.Name, parent, false);
        try {
            Fill(node, *object);
        } catch (...) {
            object->DestroyNow();
            throw;
        }
        return object;
    }

    bool IsMeantActive() const { return _isMeantActive; }

    void FinishViews() {
        for (auto& [component, type, line] : _views) {
            std::string missing = Templates::FillReferences(*component, *type);
            if (!missing.empty()) Fail(line, missing);
        }
    }

private:
    [[noreturn]] void Fail(int line, const std::string& message) const {
        throw JsonError(_file + ":" + std::to_string(line) + ": " + message);
    }

    // ---- kinds

    static JsonValue Substitute(const JsonValue& value, const JsonValue& given) {
        if (value.Is == Kind::Text && value.Text.starts_with('$')) {
            const JsonValue* found = given.Find(std::string_view(value.Text).substr(1));
            JsonValue put = found == nullptr ? JsonValue{} : *found;
            put.Name = value.Name;
            return put;
        }
        JsonValue copy = value;
        for (JsonValue& member : copy.Members) member = Substitute(member, given);
        for (JsonValue& item : copy.Items) {
            if (!(item.Is == Kind::Text && item.Text == "$children")) item = Substitute(item, given);
        }
        return copy;
    }

    Node Expand(const JsonValue& source, const JsonValue& over, std::vector<JsonValue> inner) const {
        if (source.Is != Kind::List || source.Items.empty() || source.Items[0].Is != Kind::Text) {
            Fail(source.Line, "a node is a list that starts with its kind and name");
        }
        Node node;
        node.Line = source.Line;
        const std::string& head = source.Items[0].Text;
        node.Kind = head.substr(0, head.find(' '));
        node.Name = head.find(' ') == std::string::npos ? node.Kind : head.substr(head.find(' ') + 1);
        std::size_t next = 1;
        if (source.Items.size() > 1 && source.Items[1].Is == Kind::Object) {
            node.Fields = source.Items[1];
            next = 2;
        }
        node.Fields.Is = Kind::Object;
        for (const JsonValue& member : over.Members) node.Fields.Members.push_back(member);
        bool placed = false;
        for (std::size_t i = next; i < source.Items.size(); ++i) {
            if (source.Items[i].Is == Kind::Text && source.Items[i].Text == "$children") {
                node.Children.insert(node.Children.end(), inner.begin(), inner.end());
                placed = true;
            } else {
                node.Children.push_back(PutInside(source.Items[i], inner, placed));
            }
        }
        if (!placed) node.Children.insert(node.Children.end(), inner.begin(), inner.end());

        auto kind = TheTheme().Kinds.find(node.Kind);
        if (kind == TheTheme().Kinds.end()) return node;
        JsonValue body = Substitute(kind->second, node.Fields);
        Node whole = Expand(body, Unused(node.Fields, kind->second), std::move(node.Children));
        whole.Name = node.Name;
        whole.Line = node.Line;
        return whole;
    }

    /// "$children" may stand deeper inside a kind.
    static JsonValue PutInside(const JsonValue& node, const std::vector<JsonValue>& inner, bool& placed) {
        JsonValue copy = node;
        for (std::size_t i = 0; i < copy.Items.size(); ++i) {
            if (copy.Items[i].Is == Kind::Text && copy.Items[i].Text == "$children") {
                copy.Items.erase(copy.Items.begin() + static_cast<std::ptrdiff_t>(i));
                copy.Items.insert(copy.Items.begin() + static_cast<std::ptrdiff_t>(i), inner.begin(), inner.end());
                placed = true;
                return copy;
            }
            if (copy.Items[i].Is == Kind::List && !placed) copy.Items[i] = PutInside(copy.Items[i], inner, placed);
        }
        return copy;
    }

    static bool Uses(const JsonValue& value, const std::string& parameter) {
        if (value.Is == Kind::Text && value.Text == parameter) return true;
        return std::any_of(value.Items.begin(), value.Items.end(),
                           [&](const JsonValue& v) { return Uses(v, parameter); }) ||
               std::any_of(value.Members.begin(), value.Members.end(),
                           [&](const JsonValue& v) { return Uses(v, parameter); });
    }
    /// What a kind has no place for goes to its outermost node.
    static JsonValue Unused(const JsonValue& given, const JsonValue& kind) {
        JsonValue rest;
        rest.Is = Kind::Object;
        for (const JsonValue& member : given.Members) {
            if (!Uses(kind, "$" + member.Name)) rest.Members.push_back(member);
        }
        return rest;
    }

    // ---- objects

    template <class T> T& Need(SceneObject& object) { return *object.GetOrAdd<T>(); }

    float Number(const JsonValue& value) const {
        if (value.Is != Kind::Number) Fail(value.Line, "a number is expected");
        return static_cast<float>(value.Number);
    }
    Vector2 Pair(const JsonValue& value) const {
        if (value.Is == Kind::Number) return Vector2{static_cast<float>(value.Number)};
        if (value.Items.size() != 2) Fail(value.Line, "two numbers are expected");
        return {Number(value.Items[0]), Number(value.Items[1])};
    }
    Color Tone(const JsonValue& value) const {
        if (value.Is == Kind::Text && !value.Text.starts_with('#')) {
            auto alpha = value.Text.find('*');  // "ink*0.5"
            auto found = TheTheme().Colors.find(std::string_view(value.Text).substr(0, alpha));
            if (found == TheTheme().Colors.end()) Fail(value.Line, "the theme has no colour \"" + value.Text + "\"");
            Color color = found->second;
            if (alpha != std::string::npos) color.A *= std::strtof(value.Text.c_str() + alpha + 1, nullptr);
            return color;
        }
        Color color;
        ReadJson(value.Source, _file, color);
        return color;
    }
    float LetterSize(const JsonValue& value) const {
        const auto found = TheTheme().Sizes.find(value.Text);
        if (found == TheTheme().Sizes.end()) Fail(value.Line, "the theme has no size \"" + value.Text + "\"");
        return found->second;
    }
    LayoutAlign Align(const JsonValue& value) const {
        const std::string& text = value.Text;
        if (text == "start" || text == "left" || text == "top") return LayoutAlign::Start;
        if (text == "centre" || text == "center") return LayoutAlign::Centre;
        if (text == "end" || text == "right" || text == "bottom") return LayoutAlign::End;
        Fail(value.Line, "\"" + text + "\" is no alignment: start, centre or end");
    }

    void AddBasics(const Node& node, SceneObject& object) {
        const std::string& kind = node.Kind;
        if (kind == "box" || kind == "icon") {
            Need<Image>(object);
        } else if (kind == "text") {
            Need<Text>(object).IsTouchable = false;
        } else if (kind == "row" || kind == "column" || kind == "grid") {
            auto& layout = Need<LayoutGroup>(object);
            layout.Kind = kind == "row" ? LayoutKind::Row : kind == "grid" ? LayoutKind::Grid : LayoutKind::Column;
        } else if (kind == "button") {
            Need<Image>(object);
            Need<LayoutGroup>(object).Kind = LayoutKind::Row;
            Need<Button>(object);
        } else if (kind == "toggle") {
            Need<Image>(object);
            Need<Toggle>(object);
        } else if (kind == "slider") {
            Need<Image>(object);
            Need<Slider>(object);
        } else if (kind == "scroll") {
            Need<Image>(object).Color.A = 0;
            Need<Mask>(object);
            Need<ScrollView>(object);
        } else if (kind == "segments") {
            Need<SegmentedBar>(object).IsTouchable = false;
        } else if (kind == "video") {
            Need<VideoPlayer>(object);
        } else if (kind == "camera") {
            Need<CameraView>(object).IsTouchable = false;
        } else if (kind != "group") {
            Fail(node.Line, "there is no kind \"" + kind + "\"");
        }
    }

    void Fill(const Node& node, SceneObject& object) {
        AddBasics(node, object);
        UiTransform& rect = *object.GetUiTransform();
        if (node.Kind == "group") rect.Stretch();
        bool isActive = true;
        for (const JsonValue& value : node.Fields.Members) {
            const std::string& name = value.Name;
            if (value.Is == Kind::Null) continue;  // a parameter that was not given
            if (name == "active") {
                isActive = value.Flag;
            } else if (!SetPlace(rect, name, value) && !SetLook(object, name, value) &&
                       !SetLayout(object, name, value) && name != "view" && name != "is") {
                Fail(value.Line, node.Kind + " has no field \"" + name + "\"");
            }
        }
        ++_depth;
        for (const JsonValue& child : node.Children) Build(child, &rect);
        --_depth;
        Wire(node, object);
        AddView(node, object);
        if (_depth > 0) {
            object.SetActive(isActive);
        } else {
            _isMeantActive = isActive;
        }
    }

    /// What a basic widget needs of its children.
    void Wire(const Node& node, SceneObject& object) {
        UiTransform& rect = *object.GetUiTransform();
        if (node.Kind == "scroll") {
            auto& scroll = *object.Get<ScrollView>();
            if (rect.ChildCount() == 0) Fail(node.Line, "a scroll needs a child: its content");
            scroll.content = rect.Child(0);
            UiTransform& content = *rect.Child(0)->AsUi();
            content.AnchorMin = scroll.IsVertical ? Vector2{0, 1} : Vector2{0, 0};
            content.AnchorMax = scroll.IsVertical ? Vector2{1, 1} : Vector2{0, 1};
            content.Pivot = {0, 1};
            content.AnchoredPosition = content.SizeDelta = Vector2{0};
            auto& element = Need<LayoutElement>(content.Object());
            (scroll.IsVertical ? element.FitsHeight : element.FitsWidth) = true;
        } else if (node.Kind == "slider") {
            auto& slider = *object.Get<Slider>();
            if (Transform* fill = rect.Transform::Find("fill")) slider.fill = fill->Object().Get<Image>();
            if (Transform* handle = rect.Transform::Find("handle")) slider.handle = handle;
        } else if (node.Kind == "toggle") {
            if (Transform* mark = rect.Transform::Find("mark"))
                object.Get<Toggle>()->Mark = mark->Object().Get<Image>();
        }
    }

    void AddView(const Node& node, SceneObject& object) {
        const JsonValue* is = node.Fields.Find("is");  // where the node has a name of its own
        const std::string& name = is == nullptr ? node.Name : is->Text;
        const Type* type = FindType(name, TypeOf<Component>());
        const JsonValue* fields = node.Fields.Find("view");
        if (type == nullptr || type->Class->Component == nullptr) {
            if (fields != nullptr || is != nullptr) Fail(node.Line, "there is no component \"" + name + "\"");
            return;
        }
        Component* view = object.Add(*static_cast<const ComponentClass*>(type->Class->Component()));
        if (fields != nullptr) {
            struct ByName : JsonReferences {
                void* Find(const Type& wanted, std::string_view text) override { return Assets::TryLoad(wanted, text); }
            } references;
            JsonReader reader(fields->Source, _file, &references);
            std::string key;
            reader.BeginObject();
            while (reader.NextKey(key)) {
                if (!reader.ReadMember(*type, dynamic_cast<void*>(view), key)) {
                    Fail(fields->Line, name + " has no member \"" + key + "\"");
                }
            }
        }
        _views.push_back({view, type, node.Line});
    }

    bool SetPlace(UiTransform& rect, const std::string& name, const JsonValue& value) {
        if (name == "at") {
            auto has = [&](const char* word) { return value.Text.find(word) != std::string::npos; };
            Vector2 at{has("left") || has("Left")     ? 0
                       : has("right") || has("Right") ? 1
                                                      : 0.5f,
                       has("bottom") ? 0
                       : has("top")  ? 1
                                     : 0.5f};
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = at;
        } else if (name == "stretch") {  // true, a margin, "x" or "y"
            if (value.Is == Kind::Text) {
                int axis = value.Text == "x" ? 0 : 1;
                rect.AnchorMin[axis] = 0;
                rect.AnchorMax[axis] = 1;
                rect.SizeDelta[axis] = 0;
            } else {
                rect.Stretch(value.Is == Kind::Number ? Number(value) : 0);
            }
        } else if (name == "x" || name == "y") {
            rect.AnchoredPosition[name == "x" ? 0 : 1] = Number(value);
        } else if (name == "w" || name == "h") {
            rect.SizeDelta[name == "w" ? 0 : 1] = Number(value);
        } else if (name == "pivot") {
            rect.Pivot = Pair(value);
        } else if (name == "turn") {
            rect.SetLocalRotation(FromEuler({0, 0, Number(value)}));
        } else if (name == "scale") {
            rect.SetLocalScale(Vector3{Number(value)});
        } else {
            return false;
        }
        return true;
    }

    bool SetLook(SceneObject& object, const std::string& name, const JsonValue& value) {
        auto image = [&]() -> Image& { return Need<Image>(object); };
        auto text = [&]() -> Text& { return Need<Text>(object); };
        Graphic* graphic = object.GetUiTransform()->Parts.Graphic;
        if (name == "color") {
            (graphic == nullptr ? static_cast<Graphic&>(image()) : *graphic).Color = Tone(value);
        } else if (name == "color2") {
            image().Bottom = Tone(value);
        } else if (name == "radius" && object.Get<Mask>() != nullptr) {
            object.Get<Mask>()->Radius = Number(value);
        } else if (name == "radius") {
            image().Radius = Number(value);
        } else if (name == "border") {
            image().Border = Number(value);
        } else if (name == "borderColor") {
            image().BorderColor = Tone(value);
        } else if (name == "shadow") {
            image().Shadow = Number(value);
        } else if (name == "ring" && object.Get<SegmentedBar>() != nullptr) {
            object.Get<SegmentedBar>()->Width = Number(value);
        } else if (name == "ring") {
            image().RingWidth = Number(value);
        } else if (name == "dashes") {
            image().Dashes = Number(value);
        } else if (name == "count") {
            Need<SegmentedBar>(object).SegmentCount = Number(value);
        } else if (name == "removed") {
            Need<SegmentedBar>(object).RemovedSegments = Number(value);
        } else if (name == "clip") {
            Need<VideoPlayer>(object).Clip = VideoClip(value.Text);
            object.Get<VideoPlayer>()->PlaysAtOnce = object.Get<VideoPlayer>()->Loops = true;
        } else if (name == "icon") {
            image().Sprite = Sprite(value.Text);
            if (DrawingOf(image().Sprite) == nullptr) Fail(value.Line, "the theme has no icon \"" + value.Text + "\"");
        } else if (name == "picture") {  // a painted one
            image().Sprite = Sprite(value.Text);
        } else if (name == "keepsAspect") {  // of an icon; false: it fills its whole place
            image().KeepsAspect = value.Flag;
        } else if (name == "sprites") {  // icons, of <sprite=0> and so on
            ReadJson(value.Source, _file, text().Sprites);
        } else if (name == "fill") {
            ReadJson(value.Source, _file, image().Fill);
        } else if (name == "amount") {
            image().Amount = Number(value);
        } else if (name == "text") {
            text().Value = value.Text;
        } else if (name == "term") {
            Need<LocalizedLabel>(object).Term = value.Text;
        } else if (name == "size") {
            text().Size = value.Is == Kind::Text ? LetterSize(value) : Number(value);
        } else if (name == "bold") {
            text().Style = value.Flag ? FontStyle::Bold : FontStyle::Plain;
        } else if (name == "mono") {
            text().Style = FontStyle::Mono;
        } else if (name == "wrap") {
            text().Wraps = value.Flag;
        } else if (name == "outline") {
            text().Outline = Number(value);
        } else if (name == "align" && object.Get<Text>() != nullptr) {
            text().Align = static_cast<TextAlign>(Align(value));
        } else if (name == "alignY" && object.Get<Text>() != nullptr) {
            text().Upright = static_cast<TextAlign>(Align(value));
        } else if (name == "touch") {
            (graphic == nullptr ? static_cast<Graphic&>(image()) : *graphic).IsTouchable = value.Flag;
        } else if (name == "drawn") {
            (graphic == nullptr ? static_cast<Graphic&>(image()) : *graphic).IsDrawn = value.Flag;
        } else if (name == "uncut") {
            (graphic == nullptr ? static_cast<Graphic&>(image()) : *graphic).IsCutByMasks = !value.Flag;
        } else if (name == "alpha") {
            Need<CanvasGroup>(object).Alpha = Number(value);
        } else if (name == "blocks") {
            Need<CanvasGroup>(object).BlocksTouches = value.Flag;
        } else if (name == "mask") {
            Need<Mask>(object).Radius = value.Is == Kind::Number ? Number(value) : 0;
        } else if (name == "order") {
            auto& canvas = Need<Canvas>(object);
            canvas.OverridesSorting = true;
            canvas.Order = static_cast<int>(Number(value));
        } else if (name == "min" && object.Get<Slider>() != nullptr) {
            object.Get<Slider>()->Min = Number(value);
        } else if (name == "max") {
            Need<Slider>(object).Max = Number(value);
        } else if (name == "horizontal") {
            auto& scroll = Need<ScrollView>(object);
            scroll.IsHorizontal = value.Flag;
            scroll.IsVertical = !value.Flag;
        } else if (name == "on") {
            Need<Toggle>(object).IsOn = value.Flag;
        } else {
            return false;
        }
        return true;
    }

    bool SetLayout(SceneObject& object, const std::string& name, const JsonValue& value) {
        auto group = [&]() -> LayoutGroup& { return Need<LayoutGroup>(object); };
        auto element = [&]() -> LayoutElement& { return Need<LayoutElement>(object); };
        if (name == "gap") {
            group().Gap = Number(value);
        } else if (name == "pad") {  // one number, [x, y], or [left, top, right, bottom]
            auto& layout = group();
            if (value.Items.size() == 4) {
                layout.Left = Number(value.Items[0]);
                layout.Top = Number(value.Items[1]);
                layout.Right = Number(value.Items[2]);
                layout.Bottom = Number(value.Items[3]);
            } else {
                Vector2 pad = Pair(value);
                layout.Left = layout.Right = pad.x;
                layout.Top = layout.Bottom = pad.y;
            }
        } else if (name == "align") {
            group().AlignX = Align(value);
        } else if (name == "alignY") {
            group().AlignY = Align(value);
        } else if (name == "expand") {
            group().ExpandsWidth = value.Text != "y";
            group().ExpandsHeight = value.Text != "x";
        } else if (name == "cell") {
            group().Cell = Pair(value);
        } else if (name == "columns") {
            group().Columns = static_cast<int>(Number(value));
        } else if (name == "min") {
            element().Min = Pair(value);
        } else if (name == "pref") {
            element().Preferred = Pair(value);
        } else if (name == "flex") {
            element().Flexible = Pair(value);
        } else if (name == "free") {  // not placed by its parent
            element().IsIgnored = value.Flag;
        } else if (name == "fit") {  // true, "x" or "y"
            element().FitsWidth = value.Text != "y";
            element().FitsHeight = value.Text != "x";
        } else if (name == "aspect") {
            element().Aspect = Number(value);
        } else {
            return false;
        }
        return true;
    }

    struct View {
        Component* Of;
        const Type* Class;
        int Line;
    };
    std::string _file;
    std::vector<View> _views;
    int _depth = 0;
    bool _isMeantActive = true;
};

Event<SceneObject&, SceneObject&>& Replaced() {
    static auto& replaced = *new Event<SceneObject&, SceneObject&>;
    return replaced;
}

void ReloadBelow(SceneObject& object) {
    if (!object.IsActive() || object.IsDoomed()) return;
    Transform& transform = object.GetTransform();
    if (transform.Parent() == nullptr || !Windows::Exists(object.Name())) {
        std::vector<Ref<SceneObject>> children;
        for (int i = 0; i < transform.ChildCount(); ++i) children.push_back(&transform.Child(i)->Object());
        for (const Ref<SceneObject>& child : children) {
            if (child) ReloadBelow(*child);
        }
        return;
    }
    try {
        SceneObject* fresh = Windows::Make(object.Name(), transform.Parent(), false);
        fresh->GetTransform().SetSiblingIndex(transform.SiblingIndex());
        Replaced()(object, *fresh);
        object.DestroyNow();
        fresh->SetActive(true);
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}

const FrameHook s_reload{FramePhase::Start, [] {
                             if (Application::IsDevelopmentBuild() && InputControls::WentDown("keyboard/f5")) {
                                 Windows::Reload();
                                 ReloadPrograms();
                             }
                         }};
const ResetHook s_reset{[] {
    LoadedTheme().reset();
    Replaced().Clear();
}};

}  // namespace

DESCRIBE(SpriteDrawing, Path, Tone)

const SpriteDrawing* DrawingOf(const Sprite& sprite) {
    const auto name = sprite.Value();
    if (!name || name->empty()) return nullptr;
    const auto& icons = TheTheme().Icons;
    const auto found = icons.find(*name);
    return found != icons.end() ? &found->second : Assets::TryLoad<SpriteDrawing>(*name);
}

SceneObject* Windows::Read(std::string_view text, const std::string& file, Transform* parent, bool active) {
    Builder builder(file);
    SceneObject* object = builder.Build(JsonValue::Parse(text, file), parent);
    try {
        builder.FinishViews();
    } catch (...) {
        object->DestroyNow();
        throw;
    }
    object->SetActive(active && builder.IsMeantActive());
    return object;
}

SceneObject* Windows::Make(std::string_view name, Transform* parent, bool active) {
    std::string path = "ui/" + std::string(name) + ".json";
    if (!Content::Exists(path)) throw KeyNotFoundError("There is no window \"" + std::string(name) + "\"");
    return Read(Content::Read(path), "content/" + path, parent, active);
}

bool Windows::Exists(std::string_view name) { return Content::Exists("ui/" + std::string(name) + ".json"); }
std::vector<std::string> Windows::Names() {
    std::vector<std::string> names;
    for (const std::string& file : Content::Files("ui", ".json")) {
        if (file != ThemeFile) names.push_back(file.substr(3, file.size() - 8));
    }
    return names;
}

Color Windows::ColorOf(std::string_view name) {
    auto found = TheTheme().Colors.find(name);
    if (found == TheTheme().Colors.end())
        throw KeyNotFoundError("The theme has no colour \"" + std::string(name) + "\"");
    return found->second;
}
void Windows::ReloadTheme() { LoadedTheme().reset(); }

void Windows::Reload() {
    ReloadTheme();
    for (Scene* scene : std::vector<Scene*>(Scene::Loaded().begin(), Scene::Loaded().end())) {
        for (SceneObject* root : scene->Roots()) {
            if (root->GetUiTransform() != nullptr) ReloadBelow(*root);
        }
    }
}
Event<SceneObject&, SceneObject&>& Windows::OnReplaced() { return Replaced(); }

}  // namespace engine
