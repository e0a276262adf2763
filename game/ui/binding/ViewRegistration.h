#pragma once
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/base/Type.h"

namespace game {

enum class ViewKind : std::uint8_t { Screen, Popup, Component };

/// Which model a view class renders. The class's name is also its name here and that of its template,
/// content/ui/NAME.json.
struct ViewEntry {
    std::string Name;
    const std::type_info* Model = nullptr;
    ViewKind Kind = ViewKind::Component;

    static void Register(ViewEntry entry);
    static const ViewEntry* Find(const std::string& name);  // nullptr when there is none
    static std::vector<std::string> NamesOf(ViewKind kind);
};

template <class T> class PopupViewBase;
template <class T> class ScreenViewBase;

///   static const ViewRegistration<RewardView> s_view{"RewardView"};
template <class View> struct ViewRegistration {
    explicit ViewRegistration(const char* name) {
        using Model = typename View::Model;
        constexpr ViewKind kind = [] {
            if constexpr (std::is_base_of_v<ScreenViewBase<Model>, View>) {
                return ViewKind::Screen;
            } else if constexpr (std::is_base_of_v<PopupViewBase<Model>, View>) {
                return ViewKind::Popup;
            } else {
                return ViewKind::Component;
            }
        }();
        ViewEntry::Register({name, &typeid(Model), kind});
    }
};

}  // namespace game
