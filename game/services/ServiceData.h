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

    void ParseData(std::string_view data);  // what is wrong in it is said in the log
    std::string GetSettings() const;        // as JSON, also into the log

    DESCRIBED(ServiceData)
};

}  // namespace game
