#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ServiceData {
    std::string privacyUrl;
    std::string termsUrl;
    std::string facebookUrl;
    std::string instagramUrl;
    std::string telegramUrl;

    DESCRIBED(ServiceData)
};

}  // namespace game
