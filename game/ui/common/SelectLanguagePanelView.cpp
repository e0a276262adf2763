#include "game/ui/common/SelectLanguagePanelView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

DESCRIBE(SelectLanguagePanelView, listParent)

namespace {

class SetLanguageButtonView : public ComponentViewBase<SetLanguageButtonViewModel> {
protected:
    void Bindings(Binder& bind, SetLanguageButtonViewModel& model) override {
        bind(model.LanguageLabel,
             {languageNameLabel, [this](const std::string& text) { languageNameLabel->SetText(text); }});
        bind(model.LabelFont, {this, &SetLanguageButtonView::SetFont});
        bind(model.Language, {this, [this](SystemLanguage language) { _language = language; }});
        bind(model.IsSelected,
             {this, [this](bool isSelected) { buttonImage->SetSprite(isSelected ? enableImage : disableImage); }});
        bind.Keep(selectBtn->OnClick().Subscribe({this, [this] { ViewModel()->Select.Execute(_language); }}));
    }

private:
    /// Takes the name of a style; any other name keeps the authored one.
    void SetFont(const std::string& font) {
        for (FontStyle style : {FontStyle::Plain, FontStyle::Bold, FontStyle::Mono}) {
            if (font == NameOf(style)) languageNameLabel->Style = style;
        }
    }

    Text* languageNameLabel = nullptr;
    Button* selectBtn = nullptr;
    Image* buttonImage = nullptr;
    Sprite enableImage;  // for the current language
    Sprite disableImage;
    SystemLanguage _language = SystemLanguage::English;
    DESCRIBED(SetLanguageButtonView)
};
DESCRIBE(SetLanguageButtonView, languageNameLabel, selectBtn, buttonImage, enableImage, disableImage)
const ViewRegistration<SetLanguageButtonView> s_button{"SetLanguageButtonView"};

}  // namespace
}  // namespace game
