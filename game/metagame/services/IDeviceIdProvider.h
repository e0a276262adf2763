/*
 * Interface through which callers get the device's id as text.
 */
#pragma once
#include <string>

namespace game {

class IDeviceIdProvider {
public:
    virtual ~IDeviceIdProvider() = default;
    virtual std::string Get() = 0;
};

}  // namespace game
