#pragma once
#include "engine/animation/SkeletonClip.h"
#include "engine/render/Sprite.h"
#include <functional>

/// A figure made of pictures on bones, and the clips that move it. All objects that show it share it.
class Skeleton : public Asset {
public:
    struct Bone {
        std::string name;
        int parent = -1; // stands before its children; the root has none
        Vec2 at;
        float turn = 0;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        int picture = -1;                  // at rest; -1 shows none
        std::vector<std::string> pictures; // all that skins or clips name
    };
    /// A sprite as it hangs on its slot's bone.
    struct Picture {
        std::shared_ptr<Sprite> sprite;  // may be none
        std::array<Vec2, 4> corners, uv; // in order around it
    };
    struct Skin {
        std::string name;
        std::vector<std::vector<Picture>> slots; // by slot, then by picture
    };

    using FindSprite = std::function<std::shared_ptr<Sprite>(const std::string& name)>;
    /// Reads the text of a skeleton file. `source` names it in errors, which say file, line and what was expected.
    static std::shared_ptr<Skeleton> Parse(const std::string& json, const std::string& source,
                                           const FindSprite& findSprite);

    /// Null when there is none of that name.
    const SkeletonClip* FindClip(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    size_t MemorySize() const override;

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins; // "default" comes first
    std::vector<SkeletonClip> clips;
    Box restArea; // the room that the figure fills at rest …
    Box reach;    // … and while it plays any of its clips
};
