#pragma once
#include "engine/base/Event.h"

namespace game {
using namespace engine;

struct MessageMissionNarrativeConfig;

class IMissionMessagePresenter {
public:
    virtual ~IMissionMessagePresenter() = default;
    virtual Event<>& OnMessageShow() = 0;
    virtual Event<>& OnMessageHide() = 0;
    virtual void TryShowMessage(const MessageMissionNarrativeConfig& config) = 0;
};

}  // namespace game
