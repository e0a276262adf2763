#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/audio/MainThemesSettings.h"
#include "game/audio/music/MusicManager.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/signals/Signals.h"

namespace game {
namespace {

/// Starts the city's music with the game. Music for fights is louder, or nobody would hear it.
class MusicController final : public Implements<IInitializable> {
public:
    MusicController(SignalBus* signalBus, IConfigProviderService* configProviderService)
        : _signalBus(signalBus), _configProviderService(configProviderService) {}
    void Initialize() override { _login = _signalBus->Listen<LoginCompleteSignal>({this, &MusicController::Play}); }

private:
    void Play() {
        const MainThemesSettings& settings = *_configProviderService->Get<MainThemesSettings>();
        MusicManager& music = MusicManager::Instance();
        music.Play(settings.MainTheme);
        music.SetVolume(settings.LobbyVolume, 0.2f);
        _change = music.OnThemeChange().Subscribe({this, &MusicController::SetVolume});
    }
    void SetVolume(const std::string& theme) {
        const MainThemesSettings& settings = *_configProviderService->Get<MainThemesSettings>();
        MusicManager::Instance().SetVolume(theme == settings.MainTheme ? settings.LobbyVolume : settings.BattleVolume,
                                           settings.SwitchVolumeDuration);
    }
    SignalBus* _signalBus;
    IConfigProviderService* _configProviderService;
    Subscription _login, _change;
};

}  // namespace

BINDING(MusicController) { builder.BindInterfacesTo<MusicController>(); }

}  // namespace game
