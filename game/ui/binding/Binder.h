#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Button.h"
#include "engine/ui/Command.h"
#include "game/ui/binding/IView.h"

namespace engine {
class Text;
}

namespace game {

/// The bindings between a view and its model, in the order they were written; ended when the view is unbound. One line
/// per property:
///   bind(model.Amount, amountLabel);
///   bind(model.NameId, {nameLabel, &LocalizedLabel::SetTerm});
///   bind(model.Select, {this, &TabView::Select});        the model's command calls the view
///   bind(selectButton, model.Clicked);                   a press executes the model's command
///   bind(model.Tabs, tabsParent, true);                  one item view for each model in the list
class Binder {
public:
    template <class T>
    void operator()(IReadOnlyReactiveProperty<T>& property, std::type_identity_t<Delegate<void(const T&)>> set) {
        _subscriptions.Add(property.Subscribe(std::move(set)));
    }
    template <class... Args>
    void operator()(Command<Args...>& command, std::type_identity_t<Delegate<void(Args...)>> listener) {
        command.AddListener(listener);
        _subscriptions.Add(Subscription([command = Ref<Command<Args...>>(&command), listener] {
            if (command) command->RemoveListener(listener);
        }));
    }
    void operator()(IReadOnlyReactiveProperty<std::string>& property, Text* label);
    void operator()(Button* button, ActionCommand& command) {
        _subscriptions.Add(button->OnClick().Subscribe({&command, [&command] { command.Execute(); }}));
    }
    /// For items that a view adds and removes itself. `add` isn't called for those already there.
    template <class T> void operator()(IReadOnlyReactiveCollection<T>& list,
                                       std::type_identity_t<Delegate<void(std::size_t, const T&)>> add,
                                       std::type_identity_t<Delegate<void(std::size_t, const T&)>> remove) {
        _subscriptions.Add(list.OnAdd().Subscribe(std::move(add)));
        _subscriptions.Add(list.OnRemove().Subscribe(std::move(remove)));
    }
    template <class Model> void operator()(IReadOnlyReactiveCollection<std::shared_ptr<Model>>& models,
                                           Transform* parent, bool useDi = false) {
        ItemSet& set = NextSet();
        auto add = [this, &set, parent, useDi](std::size_t, const std::shared_ptr<Model>& model) {
            Add(set, ModelTypeOf<Model>(), model, parent, useDi);
        };
        _subscriptions.Add(models.OnAdd().Subscribe({&_life, add}));
        _subscriptions.Add(models.OnRemove().Subscribe(
            {&_life, [this, &set](std::size_t, const std::shared_ptr<Model>& model) { Remove(set, model.get()); }}));
        auto present = models.Items();
        for (std::size_t i = 0; i < present.size(); ++i) add(i, present[i]);
    }
    void Keep(Subscription subscription) { _subscriptions.Add(std::move(subscription)); }

    // For ViewBase only.
    void Begin(IComponentViewFactory* factory);
    void End();

    /// The item views of one list. They stay where they are when the view is unbound.
    struct ItemSet {
        std::vector<IView*> Views;
    };
    void Add(ItemSet& set, const ModelType& type, std::shared_ptr<IViewModel> model, Transform* parent, bool useDi);
    void Remove(ItemSet& set, const IViewModel* model);

private:
    ItemSet& NextSet();

    struct Life : Lifetime {
    } _life;
    Subscriptions _subscriptions;
    std::vector<std::unique_ptr<ItemSet>> _sets;  // in the order the lists were bound
    std::size_t _nextSet = 0;
    IComponentViewFactory* _factory = nullptr;
};

}  // namespace game
