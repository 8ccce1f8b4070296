#include "client/foundation/TransformPlus.h"

void TransformPlus::Change(Scenode& g, const Scenode& tf) {
    Change2(g, tf);
    g.SetRotation(tf.Rotation());
    g.SetLocalScale(tf.LocalScale());
}

void TransformPlus::Exchange(Scenode& g_1, Scenode& g_2) {
    const Vec3 first = g_1.Position();
    Change2(g_1, g_2);
    g_2.SetPosition(first);
}
