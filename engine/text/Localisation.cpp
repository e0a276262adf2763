#include "engine/text/Localisation.h"

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"

namespace engine {
namespace {

struct State {
    std::string Current = "English";
    const Language* Shown = nullptr;
    Event<> Changed;
};
State& All() {
    static auto& state = *new State;
    return state;
}

const Language* Find(const std::string& name) {
    for (const Language* language : Assets::LoadAll<Language>()) {
        if (language->Name == name) return language;
    }
    return nullptr;
}

const Language* Shown() {
    State& state = All();
    if (state.Shown == nullptr || state.Shown->Name != state.Current) state.Shown = Find(state.Current);
    return state.Shown;
}

const ResetHook s_reset{[] {
    All().Current = "English";
    All().Changed.Clear();
}};

}  // namespace

DESCRIBE(Language, Name, OwnName, Code, IsRightToLeft, Terms)

std::vector<std::string> Localisation::Languages() {
    std::vector<std::string> names;
    for (const Language* language : Assets::LoadAll<Language>()) names.push_back(language->Name);
    return names;
}
const std::string& Localisation::Current() { return All().Current; }
void Localisation::SetCurrent(const std::string& language) {
    if (All().Current == language) return;
    All().Current = language;
    All().Changed();
}
Event<>& Localisation::OnChanged() { return All().Changed; }

std::string Localisation::Translate(std::string_view term) {
    const Language* language = Shown();
    const std::string* text = language == nullptr ? nullptr : language->Terms.Find(std::string(term));
    return text == nullptr ? std::string(term) : *text;
}
std::string Localisation::Translate(std::string_view term, const std::string& name) {
    const Language* language = Find(name);
    const std::string* text = language == nullptr ? nullptr : language->Terms.Find(std::string(term));
    return text == nullptr ? std::string(term) : *text;
}
bool Localisation::Has(std::string_view term) {
    const Language* language = Shown();
    return language != nullptr && language->Terms.Contains(std::string(term));
}

std::string Localisation::Fill(std::string text, std::string_view name, std::string_view value) {
    std::string place = "{[" + std::string(name) + "]}", translated = Translate(value);
    for (std::size_t at = 0; (at = text.find(place, at)) != std::string::npos; at += translated.size()) {
        text.replace(at, place.size(), translated);
    }
    return text;
}

}  // namespace engine
