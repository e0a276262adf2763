#pragma once
#include <exception>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// The lists of components that the frame calls, and the calls themselves: an error in one doesn't stop the others.
class ComponentCalls {
public:
    enum List { New, Updated, FixedUpdated, LateUpdated };

    static void Enter(Component& component);  // it was switched on
    static void Leave(Component& component);

    template <class Call> static void Guard(Component& component, Call call) {
        try {
            call();
        } catch (...) {
            Report(component);
        }
    }
    static void Report(const Component& component);  // inside a catch block

    static void StartNew();
    static void UpdateAll();
    static void FixedUpdateAll();
    static void LateUpdateAll();

private:
    struct Calls {
        std::vector<Component*> Items;  // removed ones are nullptr
        int Gaps = 0;
        bool IsWalked = false;
    };
    static Calls& Of(List list);
    static void CallAll(List list, void (Component::*hook)());
    static void Add(List list, Component& component);
    static void Tidy(List list);
};

}  // namespace engine
