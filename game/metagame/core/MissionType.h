/*
 * Classifies missions by family and by kind of task, loot boxes by form and end screens by
 * content. Each enum is followed by a list that repeats its members, so the two must change
 * together.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class MissionFamily { Debug, Campaign, Encounter, Side };
DESCRIBE_ENUM(MissionFamily, Debug, Campaign, Encounter, Side)
enum class MissionType { Fight, BossFight, Delivery, ChaseCar, Tutorial, ReachPoint, Cutscene, DefendObject };
DESCRIBE_ENUM(MissionType, Fight, BossFight, Delivery, ChaseCar, Tutorial, ReachPoint, Cutscene, DefendObject)
enum class LootBoxType { Chest, Graffiti };
DESCRIBE_ENUM(LootBoxType, Chest, Graffiti)
enum class CompleteScreenType { None, Cases, Chests, Skills, Cash, TrySkill };
DESCRIBE_ENUM(CompleteScreenType, None, Cases, Chests, Skills, Cash, TrySkill)

}  // namespace game
