#include "game/metagame/storage/GameStateStorage.h"

#include <vector>

#include "engine/base/Base64.h"
#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Ref.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageTroubles.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/services/IDeviceIdProvider.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/IGameStateSerializer.h"

namespace game {

BINDING(GameStateStorage) { builder.BindInterfacesTo<GameStateStorage>(); }

namespace {

constexpr double SecondsUntilNextTry = 5;  // after a write that failed
constexpr const char* Unreadable = "_Unreadable";

std::vector<Ref<GameStateStorage>>& Pending() {
    static auto& pending = *new std::vector<Ref<GameStateStorage>>;
    return pending;
}

std::string DescribeSave(IObjectResolver& game, std::string_view) {
    return WriteJson(*game.Resolve<IGameStateStorage>()->Get());
}

const Query s_save{"save", "the saved game", &DescribeSave};
const FrameHook s_write{FramePhase::Save, &GameStateStorage::WritePending};
const ResetHook s_forget{[] { Pending().clear(); }};

}  // namespace

void GameStateStorage::WritePending() {
    if (Pending().empty()) return;
    std::vector<Ref<GameStateStorage>> now;
    now.swap(Pending());
    for (const auto& storage : now) {
        if (storage) storage->Write();
    }
}

GameStateStorage::GameStateStorage(IGameStateSerializer* gameStateSerializer, IDeviceIdProvider* deviceIdProvider)
    : _gameStateSerializer(AssertUtils::NotNull(gameStateSerializer, "gameStateSerializer")),
      _deviceIdProvider(AssertUtils::NotNull(deviceIdProvider, "deviceIdProvider")) {}

std::string GameStateStorage::StorageKey() const { return StorageKeyPrefix + _deviceIdProvider.Get(); }

bool GameStateStorage::IsStateExists() {
    if (_gameState == nullptr) Load();
    return _gameState != nullptr;
}

/// The save under this device's id or, if there is none, under an earlier id: the id is only a name.
std::string GameStateStorage::FindSave() const {
    const std::string own = StorageKey();
    if (Preferences::Has("ENC-" + own)) return own;
    for (const std::string& key : Preferences::KeysWith(std::string("ENC-") + StorageKeyPrefix)) {
        if (key.find(Unreadable) == std::string::npos) return key.substr(4);
    }
    return own;
}

void GameStateStorage::Load() {
    const std::string key = FindSave();
    if (!Preferences::Has("ENC-" + key)) return;
    std::string text = Preferences::GetEncodedText(key).value_or("");
    try {
        std::optional<std::string> bytes = Base64::Decode(text);
        if (!bytes || text.empty()) throw SerializationError("The saved game is not Base64 text");
        _gameState = std::make_shared<GameState>(_gameStateSerializer.Deserialize<GameState>(*bytes));
        if (key == StorageKey()) return;
        DevLogs::LogError("The saved game of another device id goes on: " + key);
        Preferences::Remove("ENC-" + key);
        Save(_gameState);
    } catch (const std::exception& error) {
        std::string aside = key + Unreadable;
        for (int number = 2; Preferences::Has("ENC-" + aside); ++number) {
            aside = key + Unreadable + std::to_string(number);
        }
        DevLogs::LogError("The saved game can't be read, so a new one starts; the old one is kept as " + aside + ": " +
                          error.what());
        StorageTroubles::Add({StorageTrouble::Kind::SetAside, aside, error.what()});
        Preferences::SetEncodedText(aside, std::move(text));
        Preferences::Remove("ENC-" + key);
    }
}

const std::shared_ptr<GameState>& GameStateStorage::Get() {
    if (!IsStateExists()) {
        throw InvalidOperationError("The game state does not exists. You must save it first");
    }
    return _gameState;
}

void GameStateStorage::Save(std::shared_ptr<GameState> gameState) {
    _gameState = AssertUtils::NotNull(gameState, "gameState");
    if (_isWritePending) return;
    _isWritePending = true;
    Pending().emplace_back(this);
}

void GameStateStorage::Save() { Save(Get()); }
void GameStateStorage::Discard() { _gameState.reset(); }

void GameStateStorage::Write() {
    _isWritePending = false;
    if (_gameState == nullptr) return;
    if (Clock::PreciseRealTime() >= _nextTry) {
        try {
            std::string bytes = _gameStateSerializer.SerializeToBytes(*_gameState);
            return Preferences::SetEncodedText(StorageKey(), Base64::Encode(bytes));
        } catch (const std::exception& error) {
            DevLogs::LogError(std::string("The game is not saved: ") + error.what());
            StorageTroubles::Add({StorageTrouble::Kind::NotWritten, StorageKey(), error.what()});
            _nextTry = Clock::PreciseRealTime() + SecondsUntilNextTry;
        }
    }
    Save(_gameState);
}

}  // namespace game
