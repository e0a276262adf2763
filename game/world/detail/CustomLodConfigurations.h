/*
 * Gives grids their settings through small views that hold only a pointer into the loaded config.
 * A caller picks one of three grids from the interface, then asks the returned view for derived
 * values, which are computed anew on each call.
 */
#pragma once
#include <array>
#include <memory>

#include "engine/base/Vector.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class ILodLevelResolver;
struct CustomLodBundleConfig;
struct CustomLodConfig;

/// Settings of a grid for levels of detail.
class CustomLodGridConfigurations final {
public:
    // Keeps the address of the config, so the config must outlive this object and its copies.
    explicit CustomLodGridConfigurations(const CustomLodConfig& config) : _config(&config) {}
    int MaxCellUpdatesAtFrame() const;
    // Throws unless the configured size is above zero; GridResolution() and UpdateLodLevelRadius()
    // therefore throw too.
    float CellSize() const;  // m
    std::array<int, 2> GridResolution() const;
    Vector2 GridOrigin() const;
    int UpdateLodLevelRadius() const;  // cells
    // Makes a new resolver each time, with its own squared distances.
    std::shared_ptr<ILodLevelResolver> GetLodLevelResolver() const;

private:
    const CustomLodConfig* _config;
};

class ICustomLodConfigurations {
public:
    virtual ~ICustomLodConfigurations() = default;
    virtual CustomLodGridConfigurations DefaultGrid() const = 0;
    virtual CustomLodGridConfigurations DynamicObjectsGrid() const = 0;
    virtual CustomLodGridConfigurations MissionsGrid() const = 0;
};
class CustomLodConfigurations final : public Implements<ICustomLodConfigurations> {
public:
    explicit CustomLodConfigurations(CustomLodBundleConfig* config) : _config(config) {}
    CustomLodGridConfigurations DefaultGrid() const override;
    CustomLodGridConfigurations DynamicObjectsGrid() const override;
    CustomLodGridConfigurations MissionsGrid() const override;

private:
    const CustomLodBundleConfig* _config;
};

}  // namespace game
