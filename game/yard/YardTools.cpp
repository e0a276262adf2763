// Widgets that are ready but not in any window yet, working in one: option Windows SpareParts
#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/widgets/NativeShare.h"
#include "game/ui/widgets/NumberText.h"
#include "game/ui/widgets/RectTransformJoint.h"
#include "game/ui/widgets/TriggerScrollController.h"
#include "game/ui/widgets/UIMovableObject.h"
#include "game/yard/YardViewModels.h"

namespace game {
namespace {

struct YardCardData : ScrollElementData {
    YardCardData(int index, const char* hero) : Index(index), Hero(hero) {}
    int Index;
    const char* Hero;
};

/// A hero in the carousel, larger the closer he is to the middle. Pressing him brings him there.
class YardCard : public ScrollElementButtonController {
public:
    void Init(const ScrollElementData& data) override {
        ScrollElementButtonController::Init(data);
        const auto& card = dynamic_cast<const YardCardData&>(data);
        _index = card.Index;
        Object().Get<Image>()->SetSprite(Sprite(std::string("heroes/") + card.Hero + "Skin"));
    }
    void Click() override { Object().GetInParents<TriggerScrollController>()->MoveToElement(_index); }
    void Select() override { Object().Get<Image>()->SetAlpha(1); }
    void UnSelect() override { Object().Get<Image>()->SetAlpha(0.5f); }
    void UpdateState() override {}
    void UpdateDistanceToCenter(float distance) override {
        GetTransform().SetLocalScale(Vector3{std::max(0.6f, 1 - 0.25f * distance)});
    }

private:
    int _index = 0;
    DESCRIBED(YardCard)
};
DESCRIBE_DERIVED(YardCard, ScrollElementButtonController)

/// The simplest possible element.
class ScrollElementExampleController : public IElement {
public:
    void Click() override {}
    void Select() override {}
    void UnSelect() override {}
    void UpdateState() override {}
    void UpdateDistanceToCenter(float /*distance*/) override {}
    DESCRIBED(ScrollElementExampleController)
};
DESCRIBE_DERIVED(ScrollElementExampleController, IElement)

/// Fills a carousel with elements that show nothing.
class ScrollExampleInitializer : public Component {
protected:
    void OnStart() override {
        constexpr int Least = 2;
        if (!autoInit) return;
        scroll->InitScrollContainer(
            std::vector<ScrollElementData>(static_cast<std::size_t>(std::max(elements, Least))));
    }

private:
    TriggerScrollController* scroll = nullptr;
    int elements = 2;
    bool autoInit = false;
    DESCRIBED(ScrollExampleInitializer)
};
DESCRIBE(ScrollExampleInitializer, scroll, elements, autoInit)

class YardToolsView : public PopupViewBase<YardToolsViewModel> {
protected:
    void Bindings(Binder& bind, YardToolsViewModel&) override {
        bind.Keep(closeButton->OnClick().Subscribe({this, [this] { Hide(nullptr); }}));
        const auto onNext = [this] {
            const int next = carousel->SelectedElementId() + 1;
            carousel->MoveToElement(next % carousel->CountElements());
        };
        bind.Keep(nextCard->OnClick().Subscribe({this, onNext}));
        bind.Keep(carousel->SetSelectedEvents().Subscribe(
            {this, [this] { NumberText::SetText(*cardNumber, carousel->SelectedElementId() + 1, "", "/5"); }}));
        bind.Keep(giveCoin->OnClick().Subscribe({this, &YardToolsView::SendCoin}));
        bind.Keep(share->OnClick().Subscribe(
            {this, [] { NativeShare().SetTitle("The game").SetText("Sunset Avenue").Share(); }}));
    }
    void OnEnabled() override {
        if (carousel->CountElements() > 0) return;
        carousel->InitScrollContainer(
            std::vector<YardCardData>{{0, "Hero"}, {1, "Heroine"}, {2, "Bruno"}, {3, "Iris"}, {4, "Kenji"}});
        carousel->SetIndexAndPosition(0);
        coins->prefab = coin;
        middle->container = carousel->Object().GetUiTransform();
    }
    void OnUpdate() override { pointer->UpdateAngle(static_cast<float>(72 * carousel->SelectedElementId())); }

private:
    void SendCoin() {
        UIMovableObject* flying = coins->CreateMovableObject(Vector2(giveCoin->GetTransform().Position()));
        flying->Object().SetActive(true);
        flying->StopMove().Add({this, [this] { NumberText::SetText(*purse, ++_coins); }});
    }

    TriggerScrollController* carousel = nullptr;
    Button* nextCard = nullptr;
    Text* cardNumber = nullptr;
    UIMoveObjectToPointController* coins = nullptr;
    UIMovableObject* coin = nullptr;
    Button* giveCoin = nullptr;
    Text* purse = nullptr;
    RectTransformJoint* pointer = nullptr;
    UiMoveToCenter* middle = nullptr;
    Button* share = nullptr;
    Button* closeButton = nullptr;
    int _coins = 0;
    DESCRIBED(YardToolsView)
};
DESCRIBE(YardToolsView, carousel, nextCard, cardNumber, coins, coin, giveCoin, purse, pointer, middle, share,
         closeButton)
const ViewRegistration<YardToolsView> s_tools{"YardToolsView"};

}  // namespace
}  // namespace game
