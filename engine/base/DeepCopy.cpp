/*
 * Copies a value by walking its type's description: Copy picks a way by kind and calls itself for
 * elements, members and owned objects. Plain pointers are kept or sent through CopyTargets, while
 * CopyOwned makes new objects and notes the shareable ones in _shared, so that a second holder
 * gets the same copy. Each DeepCopy call makes its own Copier, so sharing isn't kept between
 * calls.
 */
#include "engine/base/DeepCopy.h"

#include <cstring>
#include <unordered_map>

#include "engine/base/Errors.h"
#include "engine/base/TextId.h"

namespace engine {
namespace {

class Copier {
public:
    explicit Copier(CopyTargets* targets) : _targets(targets) {}

    void Copy(const Type& type, void* from, void* to) {
        const HolderAccess* holder = type.Holder;
        switch (type.Kind) {
            case TypeKind::Text:
                *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
                return;
            case TypeKind::Id:
                *static_cast<TextId*>(to) = *static_cast<const TextId*>(from);
                return;
            case TypeKind::Record:
                return CopyMembers(type, from, to);
            case TypeKind::List: {
                const Type& element = holder->Element();
                std::size_t count = holder->Count(from);
                holder->Resize(to, count);
                if (IsFlat(element)) {
                    // Flat elements lie side by side, so one block copy does for the whole list.
                    // The guard keeps At from being asked for element 0 of an empty list.
                    if (count > 0) std::memcpy(holder->At(to, 0), holder->At(from, 0), count * element.Size);
                    return;
                }
                for (std::size_t i = 0; i < count; ++i) Copy(element, holder->At(from, i), holder->At(to, i));
                return;
            }
            case TypeKind::Map:
                holder->Clear(to);
                for (std::size_t i = 0; i < holder->Count(from); ++i) {
                    Copy(holder->Element(), holder->At(from, i), holder->Put(to, holder->KeyAt(from, i)));
                }
                return;
            case TypeKind::Optional:
                if (void* value = holder->Get(from)) {
                    Copy(holder->Element(), value, holder->Fill(to));
                } else {
                    holder->Clear(to);
                }
                return;
            case TypeKind::Pointer:
            case TypeKind::Reference: {
                void* object = holder->Get(from);
                // Without targets the copy points to the very object the source points to.
                if (object != nullptr && _targets != nullptr) object = _targets->Find(holder->Element(), object);
                holder->Set(to, object);
                return;
            }
            case TypeKind::Owner:
                return CopyOwned(type, from, to);
            default:
                // Right only for kinds whose bytes are their whole value; a kind that manages
                // memory needs a case of its own, as text has.
                std::memcpy(to, from, type.Size);  // numbers, colours, dates
        }
    }

private:
    static bool IsFlat(const Type& type) {
        return type.Kind == TypeKind::Bool || type.Kind == TypeKind::Integer || type.Kind == TypeKind::Float ||
               type.Kind == TypeKind::Floats || type.Kind == TypeKind::Enum;
    }

    void CopyMembers(const Type& type, void* from, void* to) {
        for (const Member& member : type.Members()) {
            Copy(member.GetType(), static_cast<char*>(from) + member.Offset, static_cast<char*>(to) + member.Offset);
        }
    }

    void CopyOwned(const Type& type, void* from, void* to) {
        const HolderAccess& holder = *type.Holder;
        const Type& declared = holder.Element();
        void* object = holder.Get(from);
        if (object == nullptr) return holder.Set(to, nullptr);
        // The object may be of a class derived from the declared one. Its real type and whole
        // address are needed to create and fill all of it, not just the declared part.
        const Type& real = declared.TypeOfObject(object);
        void* whole = &real == &declared ? object : declared.Class->WholeOf(object);
        if (holder.Share != nullptr) {
            // A separate holder remembers the first copy: the one that got it may move while its list grows.
            Shared& shared = _shared[{whole, &type}];
            // A later holder of the same object joins the first copy, and the members aren't
            // copied again.
            if (shared.Holder != nullptr) return holder.Share(to, shared.Holder.get());
        }
        void* copy = real.Create();
        holder.Set(to, real.As(declared, copy));
        if (holder.Share != nullptr) {  // linked before it is filled, as it may refer to itself
            Shared& shared = _shared[{whole, &type}];
            // The kept holder is made by this holder's type, which is why the type is part of the
            // key. From here on a path back to this object finds the copy; without it, objects
            // that own each other would be copied without end.
            shared.Holder = {type.Class->Make(), type.Class->Free};
            holder.Share(shared.Holder.get(), to);
        }
        Copy(real, whole, copy);
    }

    struct Key {
        void* Object;
        const Type* HolderType;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const {
            return std::hash<void*>{}(key.Object) * 31 + std::hash<const void*>{}(key.HolderType);
        }
    };
    struct Shared {
        // Null until a first copy exists; a unique_ptr calls no deleter for null, so the missing
        // function isn't reached.
        std::unique_ptr<void, void (*)(void*)> Holder{nullptr, nullptr};
    };
    CopyTargets* _targets;
    std::unordered_map<Key, Shared, Hash> _shared;
};

}  // namespace

void DeepCopy(const Type& type, const void* from, void* to, CopyTargets* targets) {
    Copier(targets).Copy(type, const_cast<void*>(from), to);
}

}  // namespace engine
