#include "engine/text/Localisation.h"

#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"

namespace engine {
namespace {

constexpr const char* First = "English";

struct State {
    std::string Current = First;
    std::vector<const Language*> Shown;
    Event<> Changed;
    bool ShowsTerms = false;
};
State& All() {
    static auto& state = *new State;
    return state;
}

std::vector<const Language*> Find(const std::string& name) {
    std::vector<const Language*> found;
    for (const Language* language : Assets::LoadReadable<Language>()) {
        if (language->Name == name) found.push_back(language);
    }
    return found;
}

const std::vector<const Language*>& Shown() {
    State& state = All();
    if (state.Shown.empty() || state.Shown.front()->Name != state.Current) state.Shown = Find(state.Current);
    return state.Shown;
}

const std::string* FindText(const std::vector<const Language*>& language, std::string_view term) {
    for (const Language* part : language) {
        if (const std::string* text = part->Terms.Find(std::string(term))) return text;
    }
    return nullptr;
}

/// Texts missing in a language are shown in English, not as the term's name.
std::string Say(const std::vector<const Language*>& language, std::string_view term) {
    const std::string* text = FindText(language, term);
    if (text == nullptr) text = FindText(Find(First), term);
    return text == nullptr ? std::string(term) : *text;
}

const ResetHook s_reset{[] {
    All().Current = First;
    All().ShowsTerms = false;
    All().Changed.Clear();
}};

}  // namespace

DESCRIBE(Language, Name, OwnName, Code, IsRightToLeft, Terms)

std::vector<std::string> Localisation::Languages() {
    std::vector<std::string> names;
    for (const Language* language : Assets::LoadReadable<Language>()) {
        if (!language->Code.empty()) names.push_back(language->Name);
    }
    return names;
}
const std::string& Localisation::Current() { return All().Current; }
void Localisation::SetCurrent(const std::string& language) {
    if (All().Current == language) return;
    All().Current = language;
    All().Changed();
}
Event<>& Localisation::OnChanged() { return All().Changed; }
void Localisation::ShowTerms(bool isOn) {
    if (std::exchange(All().ShowsTerms, isOn) != isOn) All().Changed();
}

std::string Localisation::Translate(std::string_view term) {
    return All().ShowsTerms ? std::string(term) : Say(Shown(), term);
}
std::string Localisation::Translate(std::string_view term, const std::string& name) { return Say(Find(name), term); }

std::string Localisation::Fill(std::string text, std::string_view name, std::string_view value) {
    std::string place = "{[" + std::string(name) + "]}", translated = Translate(value);
    for (std::size_t at = 0; (at = text.find(place, at)) != std::string::npos; at += translated.size()) {
        text.replace(at, place.size(), translated);
    }
    return text;
}

}  // namespace engine
