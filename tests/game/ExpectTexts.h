#pragma once
#include <gtest/gtest.h>

#include <string>
#include <typeinfo>

#include "engine/base/TextId.h"
#include "engine/base/Type.h"
#include "engine/text/Localisation.h"
#include "game/common/Ids.h"

namespace game {

template <class Visit> void VisitIds(const Type& type, void* value, const Visit& visit) {
    switch (type.Kind) {
        case TypeKind::Id:
            return visit(type, *static_cast<const TextId*>(value));
        case TypeKind::Record:
            for (const Member& member : type.Members()) {
                VisitIds(member.GetType(), static_cast<char*>(value) + member.Offset, visit);
            }
            return;
        case TypeKind::List:
        case TypeKind::Map:
            for (std::size_t i = 0; i < type.Holder->Count(value); ++i) {
                VisitIds(type.Holder->Element(), type.Holder->At(value, i), visit);
            }
            return;
        case TypeKind::Pointer:
        case TypeKind::Owner:
            if (void* held = type.Holder->Get(value)) {
                const Type& declared = type.Holder->Element();
                const Type& real = declared.TypeOfObject(held);
                VisitIds(real, &real == &declared ? held : declared.Class->WholeOf(held), visit);
            }
            return;
        default:
            return;
    }
}

/// Checks that everything here that the player may read has a text in each language. Returns the number of texts.
inline int ExpectTexts(const Type& type, void* value) {
    int terms = 0;
    VisitIds(type, value, [&](const Type& kind, const TextId& id) {
        if (kind.Info() != typeid(LocalizationId) || id.IsMissing()) return;
        ++terms;
        const std::string term(id.Text());
        for (const std::string& language : Localisation::Languages()) {
            EXPECT_NE(Localisation::Translate(term, language), term) << "no text in " << language;
        }
    });
    return terms;
}

}  // namespace game
