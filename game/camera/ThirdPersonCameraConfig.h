#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Type.h"
#include "engine/camera/FreeLookCamera.h"
#include "engine/container/Implements.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

/// The rings on which the camera circles the player.
class IThirdPersonCameraConfig {
public:
    virtual ~IThirdPersonCameraConfig() = default;
    virtual CameraOrbit TopOrbit() const = 0;
    virtual void SetTopOrbit(CameraOrbit orbit) = 0;
    virtual CameraOrbit MiddleOrbit() const = 0;
    virtual void SetMiddleOrbit(CameraOrbit orbit) = 0;
    virtual CameraOrbit BottomOrbit() const = 0;
    virtual void SetBottomOrbit(CameraOrbit orbit) = 0;
    /// Top first; reflects later changes to the single rings.
    virtual std::shared_ptr<CameraOrbits> Orbits() = 0;
    virtual bool Equals(const IThirdPersonCameraConfig* other) const = 0;  // the same rings
};
/// Either authored, or stored in the player's preferences.
struct ThirdPersonCameraConfig : IThirdPersonCameraConfig {
    using Implemented = InterfaceList<IThirdPersonCameraConfig>;
    static constexpr const char* TopOrbitKey = "topOrbit";
    static constexpr const char* MiddleOrbitKey = "middleOrbit";
    static constexpr const char* BottomOrbitKey = "bottomOrbit";

    CameraOrbit TopOrbit() const override { return Read(TopOrbitKey); }
    void SetTopOrbit(CameraOrbit orbit) override { Write(TopOrbitKey, orbit); }
    CameraOrbit MiddleOrbit() const override { return Read(MiddleOrbitKey); }
    void SetMiddleOrbit(CameraOrbit orbit) override { Write(MiddleOrbitKey, orbit); }
    CameraOrbit BottomOrbit() const override { return Read(BottomOrbitKey); }
    void SetBottomOrbit(CameraOrbit orbit) override { Write(BottomOrbitKey, orbit); }
    std::shared_ptr<CameraOrbits> Orbits() override;

    std::shared_ptr<ThirdPersonCameraConfig> Clone() const;  // with the authored rings, not the player's
    bool Equals(const IThirdPersonCameraConfig* other) const override;
    std::string ToString() const;

    bool LoadConfigsFromPrefs = false;
    CameraOrbit topOrbit;
    CameraOrbit middleOrbit;
    CameraOrbit bottomOrbit;

private:
    int IndexOf(std::string_view key) const;
    CameraOrbit Read(std::string_view key) const;
    void Write(std::string_view key, CameraOrbit orbit);

    std::shared_ptr<CameraOrbits> _cachedOrbits;

    DESCRIBED(ThirdPersonCameraConfig)
};

}  // namespace game
