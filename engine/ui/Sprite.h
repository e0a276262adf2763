#pragma once
#include "engine/base/TextId.h"

namespace engine {

/// A picture for windows and signs, by the name that the theme gives it. Missing: none.
struct Sprite : EntityId<Sprite> {
    using EntityId::EntityId;
};
/// Moving pictures for windows, by name. Missing: none.
struct VideoClip : EntityId<VideoClip> {
    using EntityId::EntityId;
};

}  // namespace engine
