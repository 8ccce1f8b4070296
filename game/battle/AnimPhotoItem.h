#pragma once
#include "engine/object/Ref.h"

class Scenode;

/// The portrait of a hero who uses a skill, with what he or she says. It slides in for a moment, in place of the one
/// before.
class AnimPhotoItem {
public:
    /// By the id of "skill_show_photo".
    void Play(int photo);

private:
    Ref<Scenode> m_root; // of the battlefield that is there now
};
