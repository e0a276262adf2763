/*
 * Fills the text widget with the translated term if there is one, otherwise with the ready-made
 * string.
 */
#include "game/ui/widgets/UpdatableText.h"

#include "engine/text/Localisation.h"
#include "engine/ui/Text.h"

namespace game {

void UpdatableText::Show(const std::string& filled) {
    if (text) text->SetText(frase.empty() ? filled : Localisation::Translate(frase));
}

DESCRIBE(UpdatableText, text, pattern, frase)

}  // namespace game
