#include "game/common/effects/EffectPreset.h"

#include "engine/base/Lifetime.h"

namespace game {

DESCRIBE(EffectPreset, Effect, Lifetime, useRealtime, UseUnitMesh, UseCustomMesh, CustomMeshName, AttachToBoneRotation,
         AttachToBoneTranslation, Bone, NonHumanoidBone, Offset, boneRotation, Rotation, setScale, Scale,
         UseLocalParameters)

}  // namespace game
