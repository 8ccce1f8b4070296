#pragma once
#include "engine/object/Scenode.h"

/// Switches objects on and off by any of their components, and takes over places from one to another.
///
///     TransformPlus::SetActive(Root().lock_img, !isOpen);
namespace TransformPlus {
inline Scenode& NodeOf(Scenode& node) { return node; }
inline Scenode& NodeOf(const Component& component) { return component.Node(); }

template<class T> void SetActive(const Ref<T>& t, bool flag) { NodeOf(*t).SetActive(flag); }
template<class T> void SetActiveT(const Ref<T>& t) { SetActive(t, true); }
template<class T> void SetActiveF(const Ref<T>& t) { SetActive(t, false); }
/// Whether it, or anything above it, is switched off.
template<class T> bool IsHide(const Ref<T>& t) { return !NodeOf(*t).IsActive(); }
template<class C, class T> Ref<C> asC(const Ref<T>& t) { return NodeOf(*t).template Get<C>(); }

/// Puts an object where another one is.
inline void Change2(Scenode& g, const Scenode& tf) { g.SetPosition(tf.Position()); }
/// The same with its turn, and its scale as its own parent sees it.
void Change(Scenode& g, const Scenode& tf);
/// Each goes where the other one was.
void Exchange(Scenode& g1, Scenode& g2);
}
