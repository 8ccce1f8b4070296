#pragma once
#include "engine/render/ListPainter.h"
#include "engine/scene/Camera.h"

/// Paints the scene as one camera sees it. The cost follows what is in view.
class CameraView {
public:
    CameraView(const Camera& camera, Batcher& batcher, OffscreenLayers& layers);
    void Paint();

private:
    void Visit(Scenode& node, const Affine& place, const Box& view, int layer, const Masks& masks);
    void VisitInside(Scenode& node, const Affine& place, Box view, int layer, const Masks& masks);

    const Camera& m_camera;
    Batcher& m_batcher;
    ListPainter m_painter;
    DrawingPlace m_place;
    int m_groupsMet = 0;
};
