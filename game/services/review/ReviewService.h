#pragma once
#include "engine/base/Delegate.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Asks the player to review the game in its store.
class IReviewService {
public:
    virtual ~IReviewService() = default;
    virtual void Request(Delegate<void(bool)> callback = nullptr) = 0;
};

/// Does nothing without a network.
class GPSReviewService final : public Implements<IReviewService> {
public:
    void Request(Delegate<void(bool)> callback) override;

private:
    Task<> Ask(Delegate<void(bool)> callback);
};

class MockReviewService final : public Implements<IReviewService> {
public:
    void Request(Delegate<void(bool)> callback) override;
};

}  // namespace game
