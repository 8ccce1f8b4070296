/*
 * Applies COMPONENT to Opacity, whose methods are all defined inline.
 */
#include "engine/render/Opacity.h"

COMPONENT(Opacity)
