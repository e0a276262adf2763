#include "game/ui/binding/Binder.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/ui/Text.h"

namespace game {

void Binder::Begin(IComponentViewFactory* factory) {
    _factory = factory;
    _nextSet = 0;
}
void Binder::operator()(IReadOnlyReactiveProperty<std::string>& property, Text* label) {
    (*this)(property, {label, [label](const std::string& text) { label->SetText(text); }});
}
void Binder::End() { _subscriptions.Clear(); }

Binder::ItemSet& Binder::NextSet() {
    if (_nextSet == _sets.size()) _sets.push_back(std::make_unique<ItemSet>());
    return *_sets[_nextSet++];
}

void Binder::Add(ItemSet& set, const ModelType& type, std::shared_ptr<IViewModel> model, Transform* parent,
                 bool useDi) {
    for (const IView* view : set.Views) {
        if (view->ViewModel() == model.get()) return;
    }
    if (_factory == nullptr)
        throw InvalidOperationError("A view that shows a list has to be made through the container");
    set.Views.push_back(_factory->Build(type, std::move(model), parent, useDi));
}

void Binder::Remove(ItemSet& set, const IViewModel* model) {
    auto found =
        std::find_if(set.Views.begin(), set.Views.end(), [=](const IView* view) { return view->ViewModel() == model; });
    if (found == set.Views.end()) return;
    IView* view = *found;
    set.Views.erase(found);
    _factory->Return(view);
}

}  // namespace game
