/*
 * Separates creating the object from starting the ads service. The constructor merely stores the
 * pointer, and Initialize and Dispose do nothing, so the ads service waits until somebody calls
 * InitializeServices.
 */
#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IAdsService;

class INativeServicesInitializer {
public:
    virtual ~INativeServicesInitializer() = default;
    virtual void InitializeServices() = 0;
};

/// Starts services that must wait until the player is in the game.
class NativeServicesInitializer final : public Implements<INativeServicesInitializer, INeedInitialize, IDisposable> {
public:
    explicit NativeServicesInitializer(IAdsService* adsService) : _adsService(adsService) {}
    void InitializeServices() override;
    void Initialize() override {}
    void Dispose() override {}

private:
    // Not owned: neither Dispose nor the implicit destructor touches it.
    IAdsService* _adsService;
};

}  // namespace game
