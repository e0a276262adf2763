// Widgets that stand ready though no window has them yet, at work in one: option Windows SpareParts
#include <algorithm>
#include <array>
#include <string>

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

/// One hero of the carousel: the nearer to its middle, the larger.
class YardCard : public IElement {
public:
    void Init(int index) override {
        constexpr std::array Heroes{"Hero", "Heroine", "Bruno", "Iris", "Kenji"};
        Object().SetActive(true);
        Object().Get<Image>()->SetSprite(
            Sprite(std::string("heroes/") + Heroes.at(static_cast<std::size_t>(index)) + "Skin"));
    }
    void Click() override {}
    void Select() override { Object().Get<Image>()->SetAlpha(1); }
    void UnSelect() override { Object().Get<Image>()->SetAlpha(0.5f); }
    void UpdateState() override {}
    void UpdateDistanceToCenter(float distance) override {
        GetTransform().SetLocalScale(Vector3{std::max(0.6f, 1 - 0.25f * distance)});
    }
    DESCRIBED(YardCard)
};
DESCRIBE_DERIVED(YardCard, IElement)

class YardToolsView : public PopupViewBase<YardToolsViewModel> {
protected:
    void Bindings(Binder& bind, YardToolsViewModel&) override {
        bind.Keep(closeButton->OnClick().Subscribe({this, [this] { Hide(nullptr); }}));
        bind.Keep(nextCard->OnClick().Subscribe({this, [this] {
                                                     const int next = carousel->SelectedElementId() + 1;
                                                     carousel->MoveToElement(next % carousel->CountElements());
                                                 }}));
        bind.Keep(carousel->SetSelectedEvents().Subscribe(
            {this, [this] { NumberText::SetText(*cardNumber, carousel->SelectedElementId() + 1, "", "/5"); }}));
        bind.Keep(giveCoin->OnClick().Subscribe({this, &YardToolsView::SendCoin}));
        bind.Keep(share->OnClick().Subscribe(
            {this, [] { NativeShare().SetTitle("The game").SetText("Sunset Avenue").Share(); }}));
    }
    void OnEnabled() override {
        if (carousel->CountElements() > 0) return;
        carousel->scrollElement = card;
        carousel->InitScrollContainer(5);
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
    YardCard* card = nullptr;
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
DESCRIBE(YardToolsView, carousel, card, nextCard, cardNumber, coins, coin, giveCoin, purse, pointer, middle, share,
         closeButton)
const ViewRegistration<YardToolsView> s_tools{"YardToolsView"};

}  // namespace
}  // namespace game
