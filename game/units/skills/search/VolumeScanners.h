#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct AngleScanVolumeConfig;
class IUnit;
struct MeshScanVolumeConfig;
struct SearchUnitConfig;
struct TargetsSearchConfig;

/// Picks the units inside a volume around the searcher.
class IVolumeScanner {
public:
    virtual ~IVolumeScanner() = default;
    virtual std::span<IUnit* const> GetTargets(IUnit* searcher, std::span<IUnit* const> targets) = 0;  // until the next

    static std::unique_ptr<IVolumeScanner> Make(const SearchUnitConfig& config, const TargetsSearchConfig* ranking);
};

/// A sector; targets that are close and straight ahead come first.
class AngleVolumeScanner final : public IVolumeScanner {
public:
    AngleVolumeScanner(const TargetsSearchConfig* targetsSearchConfig, const AngleScanVolumeConfig& config)
        : _targetsSearchConfig(targetsSearchConfig), _config(config) {}
    std::span<IUnit* const> GetTargets(IUnit* searcher, std::span<IUnit* const> targets) override;

private:
    struct UnitPriority {
        IUnit* Unit;
        float Priority;  // lower is better
    };
    Vector3 Forward(IUnit* searcher) const;
    void Rank(const IUnit* searcher, Vector3 forward, std::span<IUnit* const> targets);
    bool IsInside(Vector3 origin, Vector3 forward, Vector3 point) const;

    const TargetsSearchConfig* _targetsSearchConfig;
    const AngleScanVolumeConfig& _config;
    std::vector<UnitPriority> _ranked;
    std::vector<IUnit*> _cachedUnitTargets;
};

/// A cone on one or more sides of the searcher.
class MeshVolumeScanner final : public IVolumeScanner {
public:
    explicit MeshVolumeScanner(const MeshScanVolumeConfig& config) : _config(config) {}
    std::span<IUnit* const> GetTargets(IUnit* searcher, std::span<IUnit* const> targets) override;

private:
    const MeshScanVolumeConfig& _config;
    std::vector<IUnit*> _cachedUnits;
};

}  // namespace game
