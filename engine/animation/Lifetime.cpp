#include "engine/animation/Lifetime.h"
#include "engine/object/Scenode.h"

COMPONENT(Lifetime)

void Lifetime::OnStart() { Node().DestroyAfter(m_seconds); }
