#include "client/ui/components/TransformPlus.h"

void TransformPlus::Change(Scenode& g, const Scenode& tf) {
    Change2(g, tf);
    g.SetRotation(tf.Rotation());
    g.SetLocalScale(tf.LocalScale());
}

void TransformPlus::Exchange(Scenode& g1, Scenode& g2) {
    const Vec3 first = g1.Position();
    Change2(g1, g2);
    g2.SetPosition(first);
}
