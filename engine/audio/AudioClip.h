#pragma once
#include "engine/base/TextId.h"

namespace engine {

/// A recorded sound, by name. Missing: silence.
struct AudioClip : EntityId<AudioClip> {
    using EntityId::EntityId;
};

}  // namespace engine
