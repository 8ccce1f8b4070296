#pragma once
#include "engine/scene/Camera.h"

// How the tour finds what its steps name, and what a finger would meet there.

struct FoundControl {
    Ref<Scenode> node;   // while it shows
    std::string problem; // why there is none
};
/// "Window/control[2]/part"; throws for a name that no template has.
FoundControl FindControl(std::string_view name);

/// What keeps a finger from pressing it now; empty when nothing does.
std::string Obstacle(std::string_view control);
std::string Obstacle(const Scenode& node);
/// The window around an object, and the object: "BagWindow/use_btn".
std::string NameIn(const Scenode& node);

/// The middle of its rectangle, in pixels.
Vec2 PlaceOf(const Scenode& node);
/// Its own text, what was typed into it, or the first text on it.
std::string TextOf(Scenode& node);
