/*
 * Declares the records that tie ids to assets, the read interface that game code uses, and the
 * database behind it. The database holds everything twice: in public lists that can be edited and
 * in private indexes that answer lookups by id. Initialize is the only step that carries changes
 * from the first to the second.
 */
#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"

namespace engine {
struct Type;
}

namespace game {
using namespace engine;

// Refers to the object without owning it. GetGameObject returns a reference, so a record that is
// looked up must have its pointer set.
struct GameObjectAsset {
    GameObjectAssetId Id;
    const SceneObject* GameObject = nullptr;

    DESCRIBED(GameObjectAsset)
};
struct SpriteAsset {
    SpriteAssetId Id;
    // The type is qualified because the member has the same name, which would otherwise change its
    // meaning inside the struct.
    engine::Sprite Sprite;

    DESCRIBED(SpriteAsset)
};
struct VideoClipAsset {
    VideoClipAssetId Id;
    VideoClip Video;

    DESCRIBED(VideoClipAsset)
};
// Holds a name instead of an object, since the type to load is known only when GetScriptableObject
// is called.
struct ScriptableObjectAsset {
    ScriptableObjectAssetId Id;
    std::string ScriptableObject;  // the asset's name

    DESCRIBED(ScriptableObjectAsset)
};

/// Assets that the game's data refers to by id. An unknown id is an error, except in methods that begin with Try.
class IAssetDatabase {
public:
    virtual ~IAssetDatabase() = default;
    virtual VideoClip GetVideoClip(const VideoClipAssetId& assetId) const = 0;
    virtual Sprite GetSprite(const SpriteAssetId& assetId) const = 0;
    virtual bool TryGetSprite(const SpriteAssetId& assetId, Sprite& sprite) const = 0;
    virtual const SceneObject& GetGameObject(const GameObjectAssetId& assetId) const = 0;
    virtual std::vector<const SceneObject*> GetAllGameObjects() const = 0;
    template <class T> const T& GetScriptableObject(const ScriptableObjectAssetId& assetId) const {
        // The cast relies on the virtual overload having loaded the asset as exactly the type
        // passed here; an implementation must throw rather than return null, because the result is
        // dereferenced at once.
        return *static_cast<const T*>(GetScriptableObject(assetId, TypeOf<T>()));
    }

protected:
    virtual const void* GetScriptableObject(const ScriptableObjectAssetId& assetId, const Type& type) const = 0;
};

struct AssetDatabase : IAssetDatabase, IInitializable {
    using Implemented = InterfaceList<IAssetDatabase, IInitializable>;
    void Initialize() override;
    VideoClip GetVideoClip(const VideoClipAssetId& assetId) const override;
    Sprite GetSprite(const SpriteAssetId& assetId) const override;
    bool TryGetSprite(const SpriteAssetId& assetId, Sprite& sprite) const override;
    const SceneObject& GetGameObject(const GameObjectAssetId& assetId) const override;
    std::vector<const SceneObject*> GetAllGameObjects() const override;

    // For tools: changes can be found by id after the next Initialize.
    void RemoveVideoClip(const VideoClipAssetId& assetId) { Remove(VideoAssetSet, assetId); }
    void RemoveSprite(const SpriteAssetId& assetId) { Remove(SpriteAssetSet, assetId); }
    void RemoveGameObject(const GameObjectAssetId& assetId) { Remove(GameObjectAssetSet, assetId); }
    void RemoveScriptableObject(const ScriptableObjectAssetId& assetId) { Remove(ScriptableObjectAssetSet, assetId); }
    bool TryAdd(const std::string& assetId, const SceneObject& prefab);  // false: the id or the object is already there

    // GetAllGameObjects and TryAdd read the lists directly, so they see changes before the next
    // Initialize does its work.
    std::vector<VideoClipAsset> VideoAssetSet;
    std::vector<SpriteAsset> SpriteAssetSet;
    std::vector<GameObjectAsset> GameObjectAssetSet;
    std::vector<ScriptableObjectAsset> ScriptableObjectAssetSet;

protected:
    // This declaration hides the base's template of the same name, so typed calls have to go
    // through IAssetDatabase.
    const void* GetScriptableObject(const ScriptableObjectAssetId& assetId, const Type& type) const override;

private:
    // Erases every record with the id and keeps the order of the rest; an id that isn't there
    // changes nothing.
    template <class Asset, class Id> static void Remove(std::vector<Asset>& assets, const Id& id) {
        std::erase_if(assets, [&](const Asset& asset) { return asset.Id == id; });
    }

    std::unordered_map<VideoClipAssetId, VideoClip> _videoAssetsIndex;
    std::unordered_map<SpriteAssetId, Sprite> _spriteAssetsIndex;
    std::unordered_map<GameObjectAssetId, const SceneObject*> _gameObjectAssetsIndex;
    std::unordered_map<ScriptableObjectAssetId, std::string> _scriptableObjectsIndex;

    DESCRIBED(AssetDatabase)
};

}  // namespace game
