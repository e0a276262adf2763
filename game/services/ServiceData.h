#pragma once
#include <string>
#include <string_view>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ServiceData {
    std::string privacyUrl;
    std::string termsUrl;
    std::string facebookUrl;
    std::string instagramUrl;
    std::string telegramUrl;

    void ParseData(std::string_view data);  // logs anything wrong with it
    std::string GetSettings() const;        // as JSON; also logs it

    DESCRIBED(ServiceData)
};

}  // namespace game
