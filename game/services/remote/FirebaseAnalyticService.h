/*
 * Declares the sender of events to Firebase and the interface through which others, such as the
 * ads provider, use it.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/common/statistics/EventData.h"

namespace game {

class IFirebaseAppService;

class IFirebaseAnalyticService {
public:
    virtual ~IFirebaseAnalyticService() = default;
    virtual bool IsInitialized() const = 0;
    // The default belongs to the interface only; a call through FirebaseAnalyticService itself has
    // to pass args.
    virtual void SendEvent(const std::string& eventId, const EventData* args = nullptr) = 0;
};

class FirebaseAnalyticService final : public Implements<IFirebaseAnalyticService> {
public:
    explicit FirebaseAnalyticService(IFirebaseAppService* firebaseAppService);
    bool IsInitialized() const override;
    void SendEvent(const std::string& eventId, const EventData* args) override;

private:
    IFirebaseAppService& _firebaseAppService;
};

}  // namespace game
