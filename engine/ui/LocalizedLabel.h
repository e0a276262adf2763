#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// Shows a term in the current language, using the text on the same object.
class LocalizedLabel : public Component {
public:
    std::string Term;
    OrderedMap<std::string, std::string> Parameters;  // "Param1": a text or another term

    void SetTerm(std::string term);  // an empty one clears the text
    void Localise();
    Event<>& OnLocalised() { return _onLocalised; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Event<> _onLocalised;
    Subscription _languageChanges, _signChanges;
    DESCRIBED(LocalizedLabel)
};

}  // namespace engine
