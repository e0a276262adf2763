/*
 * Builds pages of the debug panel from plain fields and callables. Services implement
 * ICheatOptions, and in AddToPanel they create a short-lived CheatPage for their category and
 * chain calls on it. Each call wraps its getters, setters or actions in delegates bound to the
 * owner and hands them on through Add, so the page can vanish while its options stay.
 */
#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Lifetime.h"
#include "engine/base/Type.h"
#include "engine/ui/DebugPanel.h"

namespace game {
using namespace engine;

/// Groups of the debug panel, numbered by their position.
enum class CheatCategory {
    Ad = 1,
    Player = 2,
    GameState = 3,
    Weapon = 4,
    Cash = 5,
    Challenges = 6,
    QualitySettings = 7,
    Language = 8,
    AvgPerformance = 9,
    Analytics = 10,
    NumericHealthBar = 20,
    DynamicObjects = 21,
    DebugInfo = 22,
    Crime = 23,
    Npc = 24,
    UnitInventory = 25,
    AssetsTest = 26,
    Encounters = 30,
    EnemyAI = 31,
    Sample = 32,
    MeshScanVolume = 33,
    Map = 34,
    ANR = 35,
    CarCamera = 40,
    Vehicle = 41,
    DayNight = 42,
    CombatMessages = 43,
    RenderingSettings = 44,
    Shaders = 45,
    Outposts = 46,
    SafeHouse = 47,
};
// A new category must be added here too, because the CheatPage constructor finds the page's name
// in this list.
DESCRIBE_ENUM(CheatCategory, Ad, Player, GameState, Weapon, Cash, Challenges, QualitySettings, Language, AvgPerformance,
              Analytics, NumericHealthBar, DynamicObjects, DebugInfo, Crime, Npc, UnitInventory, AssetsTest, Encounters,
              EnemyAI, Sample, MeshScanVolume, Map, ANR, CarCamera, Vehicle, DayNight, CombatMessages,
              RenderingSettings, Shaders, Outposts, SafeHouse)

/// A group of the debug panel, filled like this:
///   CheatPage(CheatCategory::Player, this).Value("Health", _health).Button("KillPlayer", [this] { … });
class CheatPage {
public:
    CheatPage(CheatCategory category, Lifetime* owner);

    template <class T> CheatPage& Value(std::string name, T& field) {
        // The field is captured by reference and must outlive the option. Edits made in the panel
        // write straight into it.
        return Add(std::move(name), DebugValue<T>{{_owner, [&field] { return field; }},
                                                  {_owner, [&field](T value) { field = std::move(value); }}});
    }
    template <std::invocable Read, class Write> CheatPage& Value(std::string name, Read read, Write write) {
        using T = std::decay_t<decltype(read())>;
        // T comes from what read returns, so a getter returning const float& still gives a
        // DebugValue<float>. The lambda isn't mutable, so write must be callable as const.
        return Add(std::move(name),
                   DebugValue<T>{{_owner, std::move(read)}, {_owner, [write](T value) { write(std::move(value)); }}});
    }
    template <std::invocable Read> CheatPage& Shown(std::string name, Read read) {
        // With nullptr for the setter, the value can only be looked at.
        return Add(std::move(name), DebugValue<std::decay_t<decltype(read())>>{{_owner, std::move(read)}, nullptr});
    }
    template <std::invocable Choices> CheatPage& Choice(std::string name, std::string& field, Choices choices) {
        DebugValue<std::string> value{{_owner, [&field] { return field; }},
                                      {_owner, [&field](std::string text) { field = std::move(text); }}};
        // The choices are kept as a callable, so a list that changes can be built anew whenever it
        // is asked for.
        return Add(std::move(name), std::move(value), {_owner, std::move(choices)});
    }
    template <std::invocable Read, class Write, std::invocable Choices>
    CheatPage& Choice(std::string name, Read read, Write write, Choices choices) {
        DebugValue<std::string> value{{_owner, std::move(read)},
                                      {_owner, [write](std::string text) { write(std::move(text)); }}};
        return Add(std::move(name), std::move(value), {_owner, std::move(choices)});
    }
    /// A value of an enumeration, chosen by name.
    template <std::invocable Read, class Write> CheatPage& NamedChoice(std::string name, Read read, Write write) {
        using Enum = std::decay_t<decltype(read())>;
        // The panel sees names and the setter gets values: with CheatCategory, "Weapon" is matched
        // against the described names and written as 4. Text that matches no name writes nothing.
        return Choice(
            std::move(name), [read] { return NameOf(read()); },
            [write](const std::string& text) {
                for (const EnumValue& value : EnumValuesOf(Enum{}))
                    if (value.Name == text) write(static_cast<Enum>(value.Value));
            },
            [] {
                std::vector<std::string> names;
                for (const EnumValue& value : EnumValuesOf(Enum{})) names.emplace_back(value.Name);
                return names;
            });
    }
    template <std::invocable Press> CheatPage& Button(std::string name, Press press) {
        return Add(std::move(name), Delegate<void()>{_owner, std::move(press)});
    }

private:
    CheatPage& Add(std::string name, decltype(DebugOption::What) what,
                   Delegate<std::vector<std::string>()> choices = nullptr);

    std::string_view _name;
    int _order;
    // Not owned. It goes into the delegates, so they are bound to the options object and not to
    // the page.
    Lifetime* _owner;
};

/// A service that has options for developers.
class ICheatOptions {
public:
    virtual ~ICheatOptions() = default;
    virtual void AddToPanel() = 0;
};

}  // namespace game
