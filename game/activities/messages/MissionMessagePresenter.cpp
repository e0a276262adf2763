/*
 * Turns a mission's narrative settings into signals and a sound. TryShowMessage draws a message
 * and starts PlayMessage, which fires the signal of the call, waits for its show time and then
 * hands over to ShowMissionName; without any categories the call is left out and the name comes at
 * once. The name runs as a routine of its own in a second container. Initialize fetches both
 * containers, so it has to run before the first message.
 */
#include <exception>

#include "engine/container/Lazy.h"
#include "engine/loop/Waits.h"
#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/messages/MessageMissionNarrativeConfig.h"
#include "game/activities/messages/MissionMessageConfigurations.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/log/DevLogs.h"
#include "game/common/random/RandomUtility.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/heroes/ICharacterService.h"

namespace game {
namespace {

/// Shows a radio call, then announces the mission's name. A new message replaces the previous one, even if that isn't
/// finished.
class MissionMessagePresenter final : public Implements<IMissionMessagePresenter, IInitializable> {
public:
    MissionMessagePresenter(IMissionMessageConfigurations* missionMessageConfigurations, SignalBus* signalBus,
                            Lazy<ICharacterService> characterService, Lazy<ICharacterProvider> characterProvider)
        : _missionMessageConfigurations(missionMessageConfigurations),
          _signalBus(signalBus),
          _characterService(characterService),
          _characterProvider(characterProvider) {}

    void Initialize() override {
        _showMessageRoutine = CoroutineRunnerRoot::Instance().GetContainer();
        // A second container, because ShowMissionName is called from inside PlayMessage: in the
        // same one, the name would replace the routine that is just starting it.
        _showMissionNameRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    }
    Event<>& OnMessageShow() override { return _onMessageShow; }
    Event<>& OnMessageHide() override { return _onMessageHide; }

    void TryShowMessage(const MessageMissionNarrativeConfig& config) override {
        if (config.MessageCategorySet.empty()) return ShowMissionName(config.MissionNameId);
        // Draws twice: first one category from the set, then one message within it.
        const MessageData& message = _missionMessageConfigurations->GetRandom(
            RandomUtility::GetRandom(config.MessageCategorySet), *RandomServiceProvider::GetDefault());
        _showMessageRoutine->Start(PlayMessage(this, &message, config.MissionNameId));
        if (!message.AudioKey().empty()) GlobalAudioPlayer::PlaySFX(message.AudioKey());
    }

private:
    // The id of the name is a copy, as it is only needed after the wait, when the caller's config
    // may be gone. The message stays a pointer and has to live as long as the call.
    static Routine PlayMessage(Ref<MissionMessagePresenter> presenter, const MessageData* message,
                               MessageId missionNameId) {
        // Read once, so that the signal and the wait below agree even if the setting changes
        // meanwhile.
        const float duration = presenter->_missionMessageConfigurations->WalkieTalkieShowTime();
        presenter->_onMessageShow();
        presenter->_signalBus->Fire(WalkieTalkieMessageSignal{
            .Author = presenter->AuthorOf(*message), .Message = message->Message.Text(), .Duration = duration});
        co_await Seconds{duration};
        presenter->_onMessageHide();
        if (!missionNameId.IsMissing()) presenter->ShowMissionName(missionNameId);
    }
    /// Nobody calls himself: if the player is playing the caller, the call comes from the first hero instead.
    std::string AuthorOf(const MessageData& message) {
        // Compares ids, not translated names: a hero with the id "Abc" is the author
        // "Characters/Abc/Name". So it works in each language, but the database has to spell its
        // authors exactly as NameOf does.
        std::string author(message.Author.Text());
        const std::shared_ptr<Character> played = _characterService->GetSelected();
        // With no hero selected, the author stays as the message has it.
        if (played == nullptr || author != NameOf(*played)) return author;
        return NameOf(*_characterProvider->GetObtained().front());
    }
    static std::string NameOf(const Character& hero) { return "Characters/" + std::string(hero.Id().Text()) + "/Name"; }
    void ShowMissionName(const MessageId& messageId) {
        try {
            const MessageData& message = _missionMessageConfigurations->GetMessage(messageId);
            _showMissionNameRoutine->Start(
                PlayName(this, message.Message.Text(), _missionMessageConfigurations->MissionTaskShowTime()));
        } catch (...) {
            DevLogs::LogException(std::current_exception());
            // Passes on the same exception after logging it, so the caller still learns that no
            // name was shown.
            throw;
        }
    }
    static Routine PlayName(Ref<MissionMessagePresenter> presenter, std::string name, float duration) {
        // The signal carries the duration itself; the wait afterwards only keeps this routine
        // running for as long as the name is shown.
        presenter->_signalBus->Fire(ShowMissionInJournalSignal{.Name = name, .ShowDuration = duration});
        co_await Seconds{duration};
    }

    IMissionMessageConfigurations* _missionMessageConfigurations;
    SignalBus* _signalBus;
    Lazy<ICharacterService> _characterService;
    Lazy<ICharacterProvider> _characterProvider;
    Event<> _onMessageShow, _onMessageHide;
    ICoroutineContainer* _showMessageRoutine = nullptr;
    ICoroutineContainer* _showMissionNameRoutine = nullptr;
};

}  // namespace

BINDING(MissionMessagePresenter) { builder.BindInterfacesTo<MissionMessagePresenter>(); }

}  // namespace game
