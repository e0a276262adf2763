#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The numbers saved in the preferences.
enum class SystemLanguage {
    English = 10,
    French = 14,
    Indonesian = 20,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
};
DESCRIBE_ENUM(SystemLanguage, English, French, Indonesian, Portuguese, Russian, Spanish)

class ILanguageService {
public:
    virtual ~ILanguageService() = default;
    virtual SystemLanguage GetCurrentLanguage() const = 0;
    virtual void SetLanguage(SystemLanguage lang) = 0;
};

}  // namespace game
