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
#include "engine/ui/WindowValues.h"

namespace engine {
namespace {

using Kind = JsonValue::Kind;

/// A node whose kind has been resolved down to a basic one.
struct Node {
    std::string Kind, Name;
    JsonValue Fields;
    std::vector<JsonValue> Children;
    int Line = 0;
};

class Builder {
public:
    explicit Builder(std::string file) : _file(std::move(file)), _values(_file) {}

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
    [[noreturn]] void Fail(int line, const std::string& message) const { _values.Fail(line, message); }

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

        auto kind = Theme::Get().Kinds.find(node.Kind);
        if (kind == Theme::Get().Kinds.end()) return node;
        JsonValue body = Substitute(kind->second, node.Fields);
        Node whole = Expand(body, Unused(node.Fields, kind->second), std::move(node.Children));
        whole.Name = node.Name;
        whole.Line = node.Line;
        return whole;
    }

    /// "$children" may be nested deeper inside a kind.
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
    /// Fields that the kind doesn't use go to its outermost node.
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
            if (value.Is == Kind::Null) continue;  // a parameter that wasn't given
            if (name == "active") {
                isActive = value.Flag;
            } else if (name != "view" && name != "is" && name != "also" && !_values.SetField(object, value)) {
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

    /// Connects a basic widget with its children.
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
        if (const JsonValue* also = node.Fields.Find("also")) {
            const Type* more = FindType(also->Text, TypeOf<Component>());
            if (more == nullptr || more->Class->Component == nullptr) {
                Fail(node.Line, "there is no component \"" + also->Text + "\"");
            }
            object.Add(*static_cast<const ComponentClass*>(more->Class->Component()));
        }
        const JsonValue* is = node.Fields.Find("is");  // if the node has a name of its own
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
                explicit ByName(SceneObject& window) : Window(window) {}
                void* Find(const Type& wanted, std::string_view text) override {
                    void* widget = Templates::FindBelow(Window, text, wanted);
                    return widget != nullptr ? widget : Assets::TryLoad(wanted, text);
                }
                SceneObject& Window;
            } references(object);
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

    struct View {
        Component* Of;
        const Type* Class;
        int Line;
    };
    std::string _file;
    WindowValues _values;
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
    Theme::Forget();
    Replaced().Clear();
}};

}  // namespace

DESCRIBE(SpriteDrawing, Path, Tone)

const SpriteDrawing* DrawingOf(const Sprite& sprite) {
    const auto name = sprite.Value();
    if (!name || name->empty()) return nullptr;
    const auto& icons = Theme::Get().Icons;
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
        if (file != Theme::File) names.push_back(file.substr(3, file.size() - 8));
    }
    return names;
}

Color Windows::ColorOf(std::string_view name) {
    auto found = Theme::Get().Colors.find(name);
    if (found == Theme::Get().Colors.end())
        throw KeyNotFoundError("The theme has no colour \"" + std::string(name) + "\"");
    return found->second;
}
void Windows::ReloadTheme() { Theme::Forget(); }
void Windows::CheckTheme() { Theme::Get(); }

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
