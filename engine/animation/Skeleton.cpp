#include "engine/animation/Skeleton.h"
#include "engine/animation/SkeletonPose.h"
#include "engine/assets/Assets.h"
#include "engine/object/Value.h"
#include "engine/render/SpriteQuad.h"

namespace {
template<class T> int IndexOf(const std::vector<T>& list, std::string_view name) {
    const auto found = std::ranges::find(list, name, [](const T& entry) -> std::string_view {
        if constexpr (std::is_same_v<T, std::string>)
            return entry;
        else
            return entry.name;
    });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

template<class T> int Named(const std::vector<T>& list, const Value& name, std::string_view what) {
    const std::string* text = name.As<std::string>();
    const int index = text ? IndexOf(list, *text) : -1;
    if (index < 0) name.Fail(what);
    return index;
}

template<class T> void ReadMember(const Value& from, std::string_view name, T& to) {
    if (const Value* member = from.Find(name)) Read(*member, to);
}

template<class T, class ReadOne> KeyLine<T> ReadKeys(const Value& lines, std::string_view name, ReadOne readOne) {
    KeyLine<T> line;
    const Value* keys = lines.Find(name);
    if (!keys) return line;
    for (const Value& from : keys->Items()) {
        Key<T> key{};
        readOne(from, key);
        if (!line.empty() && key.time < line.back().time) from.Fail("a later time than in the key before");
        line.push_back(key);
    }
    if (line.empty()) keys->Fail("at least one key");
    return line;
}
template<class T> KeyLine<T> ReadKeys(const Value& lines, std::string_view name) {
    return ReadKeys<T>(lines, name, [](const Value& from, Key<T>& key) { Read(from, key); });
}

/// Reads the parts of a skeleton in the order in which they name each other.
struct Reader {
    const Skeleton::FindSprite& findSprite;
    Skeleton& skeleton;

    void ReadBones(const Value& bones) {
        for (const Value& from : bones.Items()) {
            Skeleton::Bone bone;
            Read(from["name"], bone.name);
            if (IndexOf(skeleton.bones, bone.name) >= 0) from["name"].Fail("another name: this one stands twice");
            if (const Value* parent = from.Find("parent"))
                bone.parent = Named(skeleton.bones, *parent, "a bone that stands before this one");
            else if (!skeleton.bones.empty())
                from.Fail("a parent: only the first bone has none");
            ReadMember(from, "at", bone.at);
            ReadMember(from, "turn", bone.turn);
            skeleton.bones.push_back(std::move(bone));
        }
        if (skeleton.bones.empty()) bones.Fail("at least one bone");
    }

    void ReadSlots(const Value& slots) {
        for (const Value& from : slots.Items()) {
            Skeleton::Slot slot;
            Read(from["name"], slot.name);
            if (IndexOf(skeleton.slots, slot.name) >= 0) from["name"].Fail("another name: this one stands twice");
            slot.bone = Named(skeleton.bones, from["bone"], "the name of a bone");
            skeleton.slots.push_back(std::move(slot));
        }
    }

    static int AddPicture(Skeleton::Slot& slot, const std::string& name) {
        if (const int known = IndexOf(slot.pictures, name); known >= 0) return known;
        slot.pictures.push_back(name);
        return static_cast<int>(slot.pictures.size()) - 1;
    }

    void ReadSkins(const Value& skins) {
        skeleton.skins.push_back({"default", std::vector<std::vector<Skeleton::Picture>>(skeleton.slots.size())});
        for (const auto& [name, slots] : skins.Members()) {
            if (name != "default") skeleton.skins.push_back({name, {}});
            Skeleton::Skin& skin = name == "default" ? skeleton.skins.front() : skeleton.skins.back();
            skin.slots.resize(skeleton.slots.size());
            for (const auto& [slotName, pictures] : slots.Members()) {
                const int slot = IndexOf(skeleton.slots, slotName);
                if (slot < 0) pictures.Fail(Str("the name of a slot, not \"", slotName, "\""));
                for (const auto& [pictureName, picture] : pictures.Members()) {
                    const size_t index = AddPicture(skeleton.slots[slot], pictureName);
                    skin.slots[slot].resize(std::max(skin.slots[slot].size(), index + 1));
                    skin.slots[slot][index] = ReadPicture(picture);
                }
            }
        }
        // What a skin lacks it takes from the default one.
        const std::vector<std::vector<Skeleton::Picture>>& usual = skeleton.skins.front().slots;
        for (Skeleton::Skin& skin : skeleton.skins)
            for (size_t slot = 0; slot < skin.slots.size(); ++slot) {
                skin.slots[slot].resize(skeleton.slots[slot].pictures.size());
                for (size_t i = 0; i < usual[slot].size(); ++i)
                    if (!skin.slots[slot][i].sprite) skin.slots[slot][i] = usual[slot][i];
            }
    }

    Skeleton::Picture ReadPicture(const Value& from) const {
        Skeleton::Picture picture;
        Vec2 at, scale{1, 1};
        float turn = 0;
        ReadMember(from, "at", at);
        ReadMember(from, "turn", turn);
        ReadMember(from, "scale", scale);
        picture.sprite = findSprite(ReadAs<std::string>(from["sprite"]));
        if (!picture.sprite) from["sprite"].Fail("the name of a sprite");

        const SpriteQuad quad(*picture.sprite);
        const float sine = std::sin(Radians(turn)), cosine = std::cos(Radians(turn));
        for (size_t i = 0; i < 4; ++i) {
            const Vec2 corner = (quad.at[i] - Vec2{0.5f, 0.5f}) * picture.sprite->size * scale;
            picture.corners[i] = at + Vec2{corner.x * cosine - corner.y * sine, corner.x * sine + corner.y * cosine};
        }
        picture.uv = quad.uv;
        if (picture.sprite->texture) picture.sprite->texture->SetShrinks();
        return picture;
    }

    int ReadPictureName(const Value& from, const Skeleton::Slot& slot) const {
        return from.IsNone() ? -1 : Named(slot.pictures, from, Str("a picture of the slot \"", slot.name, "\""));
    }

    void ReadRest(const Value& slots) {
        for (size_t i = 0; i < skeleton.slots.size(); ++i)
            if (const Value* picture = slots.Items()[i].Find("picture"))
                skeleton.slots[i].picture = ReadPictureName(*picture, skeleton.slots[i]);
    }

    void ReadClip(const std::string& name, const Value& from) {
        SkeletonClip clip{name};
        Read(from["length"], clip.length);
        if (!(clip.length >= 0)) from["length"].Fail("a time that is not negative");
        if (const Value* bones = from.Find("bones"))
            for (const auto& [boneName, lines] : bones->Members()) {
                const int bone = IndexOf(skeleton.bones, boneName);
                if (bone < 0) lines.Fail(Str("the name of a bone, not \"", boneName, "\""));
                clip.bones.push_back({bone, ReadKeys<Vec2>(lines, "move"), ReadKeys<Vec2>(lines, "scale"),
                                      ReadKeys<float>(lines, "turn")});
            }
        if (const Value* slots = from.Find("slots"))
            for (const auto& [slotName, lines] : slots->Members()) {
                const int index = IndexOf(skeleton.slots, slotName);
                if (index < 0) lines.Fail(Str("the name of a slot, not \"", slotName, "\""));
                const auto picture = [&](const Value& key, Key<int>& to) {
                    to.value = ReadPictureName(ReadKey(key, 1, to.time, to.way)[0], skeleton.slots[index]);
                };
                clip.slots.push_back({index, ReadKeys<int>(lines, "picture", picture), ReadKeys<Color>(lines, "tint")});
            }
        if (const Value* events = from.Find("events"))
            for (const Value& event : events->Items()) {
                SkeletonClip::Event& passed = clip.events.emplace_back();
                KeyWay way;
                Read(ReadKey(event, 1, passed.time, way)[0], passed.name);
            }
        std::ranges::stable_sort(clip.events, {}, &SkeletonClip::Event::time);
        skeleton.clips.push_back(std::move(clip));
    }

    void ReadAll(const Value& file) {
        ReadBones(file["bones"]);
        ReadSlots(file["slots"]);
        ReadSkins(file["skins"]);
        ReadRest(file["slots"]);
        for (const auto& [name, clip] : file["clips"].Members()) ReadClip(name, clip);
        Measure();
    }

    /// Measures every clip at a few moments only, so between them a figure may reach a little beyond the result.
    void Measure() {
        constexpr int Looks = 12;
        SkeletonPose pose;
        pose.Rest(skeleton);
        skeleton.restArea = skeleton.reach = MeasureSkeleton(skeleton, pose, skeleton.skins.front());
        for (const SkeletonClip& clip : skeleton.clips)
            for (int i = 0; i <= Looks; ++i) {
                pose.Rest(skeleton);
                pose.Apply(skeleton, clip, clip.length * i / Looks);
                skeleton.reach.Add(MeasureSkeleton(skeleton, pose, skeleton.skins.front()));
            }
        if (skeleton.reach.IsEmpty()) return;
        const Vec3 margin = (skeleton.reach.max - skeleton.reach.min) * 0.1f;
        skeleton.reach = {skeleton.reach.min - margin, skeleton.reach.max + margin};
    }
};

const bool s_registered = [] {
    Assets::AddKind<Skeleton>({".skeleton.json"}, [](const std::string& json, const std::string& path) {
        return Skeleton::Parse(json, path, [](const std::string& name) { return Assets::Find<Sprite>(name); });
    });
    return true;
}();
}

std::shared_ptr<Skeleton> Skeleton::Parse(const std::string& json, const std::string& source,
                                          const FindSprite& findSprite) {
    const auto read = [&](const Value& file) {
        auto skeleton = std::make_shared<Skeleton>();
        Reader{findSprite, *skeleton}.ReadAll(file);
        return skeleton;
    };
    try {
        return read(ParseJson(json));
    } catch (const ValueError&) {
        return read(ParseYaml(json, source)); // many times slower, but this reader's error names the line
    }
}

const SkeletonClip* Skeleton::FindClip(std::string_view name) const {
    const int index = IndexOf(clips, name);
    return index < 0 ? nullptr : &clips[index];
}

const Skeleton::Skin* Skeleton::FindSkin(std::string_view name) const {
    const int index = IndexOf(skins, name);
    return index < 0 ? nullptr : &skins[index];
}

size_t Skeleton::MemorySize() const {
    size_t size = bones.size() * sizeof(Bone) + slots.size() * sizeof(Slot);
    for (const Skin& skin : skins)
        for (const auto& pictures : skin.slots) size += pictures.size() * sizeof(Picture);
    for (const SkeletonClip& clip : clips)
        for (const auto& lines : clip.bones)
            size += sizeof lines + lines.move.size() * sizeof(Key<Vec2>) + lines.scale.size() * sizeof(Key<Vec2>) +
                    lines.turn.size() * sizeof(Key<float>);
    return size;
}
