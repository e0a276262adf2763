#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/JsonTree.h"
#include "engine/base/Vector.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"

namespace engine {

class SceneObject;

/// Everything shared by all windows: colours, letter sizes, icons, and kinds of widgets made of simpler ones.
struct Theme {
    static constexpr std::string_view File = "ui/theme.json";
    static const Theme& Get();
    static void Forget();  // reloads it when it is next needed

    std::map<std::string, Color, std::less<>> Colors;
    std::map<std::string, float, std::less<>> Sizes;  // pixels, of letters
    std::map<std::string, SpriteDrawing, std::less<>> Icons;
    std::map<std::string, JsonValue, std::less<>> Kinds;
};

/// Reads the fields of a window's nodes and sets the matching members: ["box", {"w": 40, "color": "ink"}].
class WindowValues {
public:
    explicit WindowValues(const std::string& file) : _file(&file) {}

    [[noreturn]] void Fail(int line, const std::string& message) const;
    /// False if no widget has a field of that name.
    bool SetField(SceneObject& object, const JsonValue& value) const;
    /// A line for each field that a node may have, with its possible values.
    static std::vector<std::string> Describe();

    void Read(const JsonValue& value, float& to) const;
    void Read(const JsonValue& value, int& to) const;
    void Read(const JsonValue& value, bool& to) const { to = value.Flag; }
    void Read(const JsonValue& value, std::string& to) const { to = value.Text; }
    void Read(const JsonValue& value, Vector2& to) const;  // a single number sets both
    void Read(const JsonValue& value, Color& to) const;    // "#rrggbb", or from the theme: "ink", "ink*0.5"
    void Read(const JsonValue& value, LayoutAlign& to) const;
    void Read(const JsonValue& value, TextAlign& to) const;
    template <class T> T As(const JsonValue& value) const {
        T read{};
        Read(value, read);
        return read;
    }
    const std::string& File() const { return *_file; }

private:
    const std::string* _file;
};

}  // namespace engine
