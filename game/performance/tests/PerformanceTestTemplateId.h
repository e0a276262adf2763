/*
 * Gives performance tests an id type of their own, built on EntityId.
 */
#pragma once
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

struct PerformanceTestTemplateId : EntityId<PerformanceTestTemplateId> {
    using EntityId::EntityId;
};

}  // namespace game
