#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/text/Localisation.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/shootingRange/ShootingRangeResultPopupViewModel.h"
#include "game/ui/widgets/ScrollRectExtensions.h"

namespace game {
namespace {

/// Shows as many of a row's stars as were earned.
void LightStars(Transform& stars, int count) {
    for (int i = 0; i < stars.ChildCount(); ++i) stars.Child(i)->Object().SetActive(i < count);
}

/// One line of the leaderboard.
class ShootingRangeScoreView : public Component {
public:
    void Show(int rank, const LeaderBoardItem& item) {
        index->SetText(std::to_string(rank) + ".");
        nickName->SetText(item.NickName);
        score->SetText(std::to_string(item.Score));
        for (Text* text : {index, nickName, score}) text->SetColor(item.Color);
        LightStars(*enabledStars, item.ScoreStars);
        constexpr Color PlayerColor{1, 235 / 255.0f, 4 / 255.0f, 1};
        _isPlayer = IsSamePlace(Vector3{item.Color.R, item.Color.G, item.Color.B},
                                Vector3{PlayerColor.R, PlayerColor.G, PlayerColor.B});
        if (_isPlayer) nickName->SetText(Localisation::Translate("Score/You"));
    }
    bool IsPlayer() const { return _isPlayer; }

private:
    Text* index = nullptr;
    Text* nickName = nullptr;
    Text* score = nullptr;
    Transform* enabledStars = nullptr;
    bool _isPlayer = false;
    DESCRIBED(ShootingRangeScoreView)
};
DESCRIBE(ShootingRangeScoreView, index, nickName, score, enabledStars)

/// Two pages: the result, and its place on the leaderboard.
class ShootingRangeResultPopupView : public PopupViewBase<ShootingRangeResultPopupViewModel> {
protected:
    void Bindings(Binder& bind, ShootingRangeResultPopupViewModel& model) override {
        bind(model.Score, {this, [this](const std::string& score) {
                               OpenLeaderBoard(false);
                               result->SetText(score);
                           }});
        bind(model.ScoreStart, {this, [this](int stars) { LightStars(*enabledStarts, stars); }});
        bind(model.RefreshView, {this, &ShootingRangeResultPopupView::NameThresholds});
        bind(model.FakeLeaderBoard, {this, &ShootingRangeResultPopupView::FillLeaderBoard});
        bind(model.SwitchLeaderBoard,
             {this, [this] { OpenLeaderBoard(!leaderBoard->Object().IsActiveInHierarchy()); }});
        bind(leaderBoardButton, model.SwitchLeaderBoard);
        bind(resultButton, model.SwitchLeaderBoard);
    }

private:
    void OpenLeaderBoard(bool isOpen) {
        results->Object().SetActive(!isOpen);
        leaderBoard->Object().SetActive(isOpen);
        leaderBoardButton->Object().SetActive(!isOpen);
        resultButton->Object().SetActive(isOpen);
        _scroll.Stop();
        if (!isOpen) return;
        _scroll = ScrollToPlayer();
        _scroll.Start(*this);
    }
    /// Under each star, the points needed for it.
    void NameThresholds(int /*score*/, const std::vector<int>& points) {
        for (std::size_t i = 0; i < static_cast<std::size_t>(thresholds->ChildCount()); ++i) {
            auto* label = thresholds->Child(static_cast<int>(i))->Object().Get<Text>();
            label->SetText(i < points.size() ? std::to_string(points[i]) : "");
        }
    }
    void FillLeaderBoard(const std::vector<LeaderBoardItem>& items) {
        for (const Ref<ShootingRangeScoreView>& row : _scoreViews) row->Object().Destroy();
        _scoreViews.clear();
        std::vector<LeaderBoardItem> sorted = items;
        std::stable_sort(sorted.begin(), sorted.end(),
                         [](const LeaderBoardItem& a, const LeaderBoardItem& b) { return a.Score > b.Score; });
        for (const LeaderBoardItem& item : sorted) {
            SceneObject* row = SceneObject::Clone(scorePrototype->Object(), leaderBoardContainer);
            row->SetActive(true);  // the prototype isn't
            _scoreViews.emplace_back(row->Get<ShootingRangeScoreView>());
            _scoreViews.back()->Show(static_cast<int>(_scoreViews.size()), item);
        }
    }
    Routine ScrollToPlayer() {
        for (int i = 0; i < 4; ++i) co_await NextFrame{};  // until the rows are in place
        const auto player = std::find_if(_scoreViews.begin(), _scoreViews.end(),
                                         [](const Ref<ShootingRangeScoreView>& row) { return row->IsPlayer(); });
        if (player != _scoreViews.end()) {
            ScrollRectExtensions::ScrollPositionTo(*scrollRect, *(*player)->GetTransform().AsUi());
        }
    }

    Button* leaderBoardButton = nullptr;
    Button* resultButton = nullptr;
    Text* result = nullptr;
    Transform* enabledStarts = nullptr;
    Transform* thresholds = nullptr;
    ShootingRangeScoreView* scorePrototype = nullptr;  // switched off; copied for each line
    Transform* leaderBoardContainer = nullptr;
    Transform* results = nullptr;
    Transform* leaderBoard = nullptr;
    ScrollView* scrollRect = nullptr;
    std::vector<Ref<ShootingRangeScoreView>> _scoreViews;
    Routine _scroll;
    DESCRIBED(ShootingRangeResultPopupView)
};
DESCRIBE(ShootingRangeResultPopupView, leaderBoardButton, resultButton, result, enabledStarts, thresholds,
         scorePrototype, leaderBoardContainer, results, leaderBoard, scrollRect)
const ViewRegistration<ShootingRangeResultPopupView> s_view{"ShootingRangeResultPopupView"};

}  // namespace
}  // namespace game
