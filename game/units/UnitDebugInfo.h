#pragma once
#include <optional>
#include <string>
#include <vector>

namespace game {

/// What a unit is doing, for the debug panel.
struct UnitDebugInfo {
    struct State {
        bool IsMoving = false;
        bool IsSitting = false;
        bool IsOnGround = false;
    };
    struct ActiveSkill {
        std::string Key;
        std::string Status;
    };
    struct ActiveReaction {
        std::string Type;
        std::string Status;
    };
    std::string BodyPosition;
    std::string BodyVelocity;
    State CharacterState;
    std::vector<std::string> Attributes;
    std::optional<std::string> CurrentMoveTactic;
    std::vector<ActiveSkill> ActiveSkills;
    std::vector<ActiveReaction> ActiveReactions;
    std::vector<ActiveReaction> StoredReactions;
};

}  // namespace game
