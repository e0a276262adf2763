#pragma once
#include <cstdint>

#include "engine/base/Event.h"

namespace game {
using namespace engine;

class ISessionsDetector {
public:
    virtual ~ISessionsDetector() = default;
    virtual Event<>& OnSessionStarted() = 0;
    virtual Event<>& OnSessionFinished() = 0;
};
class ISessionsInfoProvider {
public:
    virtual ~ISessionsInfoProvider() = default;
    virtual std::int64_t TotalGameTime() const = 0;  // milliseconds, over all sessions
    virtual std::int64_t CurrentSessionLasted() const = 0;
};

}  // namespace game
