#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace game {

class IUnit;
class IVolumeScanner;
struct SearchUnitConfig;
struct TargetsSearchConfig;

/// Finds possible targets for a skill, the best first.
class IUnitSearcher {
public:
    virtual ~IUnitSearcher() = default;
    virtual bool CanSearch() const = 0;
    virtual bool AvailableWithoutTargets() const = 0;
    virtual std::span<IUnit* const> GetUnits() = 0;  // valid until the next search
};

class UnitSearcher final : public IUnitSearcher {
public:
    UnitSearcher(IUnit* unit, const SearchUnitConfig& searchUnitConfig, const TargetsSearchConfig* targetsSearchConfig);
    ~UnitSearcher() override;
    bool CanSearch() const override;
    bool AvailableWithoutTargets() const override;
    std::span<IUnit* const> GetUnits() override;

    /// Whether a wall or somebody else is between their middles.
    static bool HasObstaclesBetween(const IUnit* unit, const IUnit* target, std::uint32_t layerMask);

private:
    const SearchUnitConfig& _searchUnitConfig;
    std::unique_ptr<IVolumeScanner> _volumeScanner;
    IUnit* _unit;
    std::vector<IUnit*> _cachedTargets;
    std::uint32_t _layerMask;
};

}  // namespace game
