#include "game/camera/ThirdPersonCameraConfig.h"

#include "engine/base/Format.h"
#include "engine/storage/Preferences.h"

namespace game {

DESCRIBE(ThirdPersonCameraConfig, LoadConfigsFromPrefs, topOrbit, middleOrbit, bottomOrbit)

int ThirdPersonCameraConfig::IndexOf(std::string_view key) const {
    return key == MiddleOrbitKey ? 1 : key == BottomOrbitKey ? 2 : 0;
}

CameraOrbit ThirdPersonCameraConfig::Read(std::string_view key) const {
    const CameraOrbit* stored[] = {&topOrbit, &middleOrbit, &bottomOrbit};
    CameraOrbit orbit = *stored[IndexOf(key)];
    if (!LoadConfigsFromPrefs) {
        return orbit;
    }
    return {Preferences::GetEncodedFloat(Format("Camera{0}_height", key), orbit.Height),
            Preferences::GetEncodedFloat(Format("Camera{0}_radius", key), orbit.Radius)};
}

void ThirdPersonCameraConfig::Write(std::string_view key, CameraOrbit orbit) {
    std::shared_ptr<CameraOrbits> orbits = Orbits();
    if (LoadConfigsFromPrefs) {
        Preferences::SetEncodedFloat(Format("Camera{0}_height", key), orbit.Height);
        Preferences::SetEncodedFloat(Format("Camera{0}_radius", key), orbit.Radius);
    } else {
        CameraOrbit* stored[] = {&topOrbit, &middleOrbit, &bottomOrbit};
        *stored[IndexOf(key)] = orbit;
    }
    (*orbits)[IndexOf(key)] = orbit;
}

std::shared_ptr<CameraOrbits> ThirdPersonCameraConfig::Orbits() {
    if (!_cachedOrbits) {
        _cachedOrbits = std::make_shared<CameraOrbits>(CameraOrbits{TopOrbit(), MiddleOrbit(), BottomOrbit()});
    }
    return _cachedOrbits;
}

std::shared_ptr<ThirdPersonCameraConfig> ThirdPersonCameraConfig::Clone() const {
    auto copy = std::make_shared<ThirdPersonCameraConfig>();
    copy->topOrbit = topOrbit;
    copy->middleOrbit = middleOrbit;
    copy->bottomOrbit = bottomOrbit;
    return copy;
}

bool ThirdPersonCameraConfig::Equals(const IThirdPersonCameraConfig* other) const {
    return other && topOrbit == other->TopOrbit() && middleOrbit == other->MiddleOrbit() &&
           bottomOrbit == other->BottomOrbit();
}

std::string ThirdPersonCameraConfig::ToString() const {
    return Format("top(h:{0} r:{1}) mid(h:{2} r:{3}) bot(h:{4} r:{5})", topOrbit.Height, topOrbit.Radius,
                  middleOrbit.Height, middleOrbit.Radius, bottomOrbit.Height, bottomOrbit.Radius);
}

}  // namespace game
