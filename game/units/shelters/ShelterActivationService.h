/*
 * Declares the service that adds zones to an IShelterProvider and removes them by id.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/units/shelters/IShelterActivationService.h"

namespace game {

class IShelterProvider;

/// Switches the cover around a fight on and off.
class ShelterActivationService final : public Implements<IShelterActivationService> {
public:
    explicit ShelterActivationService(IShelterProvider* shelterProvider);
    Task<std::vector<int>> ActivateSheltersInAreaAsync(Vector3 areaCenter, float areaRadius) override;
    void DeactivateShelters(std::span<const int> activeShelterIdSet) override;

private:
    // Borrowed: the provider must outlive the service, including activations that are still
    // waiting.
    IShelterProvider& _shelterProvider;
};

}  // namespace game
