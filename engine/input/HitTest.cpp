#include "engine/input/HitTest.h"
#include "engine/render/SortingGroup.h"
#include "engine/ui/Graphic.h"

namespace {
/// The ray through a screen point, from the nearest to the farthest that the camera shows, in some object's own space.
struct Ray {
    Vec3 from, way;

    /// Where it meets the plane in which the object's pictures lie.
    std::optional<Vec2> Meet() const {
        if (std::abs(way.z) < 1e-9f) return std::nullopt;
        const float part = -from.z / way.z;
        if (part < 0 || part > 1) return std::nullopt;
        return (from + way * part).XY();
    }

    /// The same ray in a child's space; none for a child without width or height, or one that is flat and seen from its
    /// edge.
    std::optional<Ray> Into(const Scenode& child) const {
        const Vec3 scale = child.LocalScale();
        if (scale.x == 0 || scale.y == 0) return std::nullopt;
        Ray inner{from - child.LocalPosition(), way};
        if (const Quat turn = child.LocalRotation(); turn != Quat())
            inner = {turn.Inverse() * inner.from, turn.Inverse() * inner.way};
        if (scale.z == 0) { // everything inside lies in its plane
            const std::optional<Vec2> at = inner.Meet();
            if (!at) return std::nullopt;
            constexpr float Deep = 1e5f;
            return Ray{{at->x / scale.x, at->y / scale.y, -Deep}, {0, 0, 2 * Deep}};
        }
        const auto shrink = [&](Vec3 v) { return Vec3{v.x / scale.x, v.y / scale.y, v.z / scale.z}; };
        return Ray{shrink(inner.from), shrink(inner.way)};
    }

    /// The room that the ray passes through between the nearest and the farthest side of a box.
    Box Through(const Box& box) const {
        if (box.IsEmpty() || box.IsEverywhere() || std::abs(way.z) < 1e-9f) return Box::Everywhere();
        const Vec3 a = from + way * ((box.min.z - from.z) / way.z), b = from + way * ((box.max.z - from.z) / way.z);
        return {{std::min(a.x, b.x), std::min(a.y, b.y), box.min.z},
                {std::max(a.x, b.x), std::max(a.y, b.y), box.max.z}};
    }
};

/// Walks through what a camera shows, in its drawing order.
class Search {
public:
    Search(Vec2 screen, const Ref<Camera>& camera)
        : m_screen(screen), m_camera(camera), m_mask(camera->CullingMask()) {}

    void Visit(const Scenode& node, const Ray& ray, int layer, DrawingPlace& place) {
        if (const Ref<SortingGroup> group = node.Get<SortingGroup>(); group && group->IsAwake()) {
            DrawingPlace inside = place.Inside(*group, ++m_groups);
            VisitInside(node, ray, layer, inside);
            place = place.After(++m_groups);
        } else {
            VisitInside(node, ray, layer, place);
        }
    }

    void TakeHits(std::vector<Hit>& all) {
        std::ranges::stable_sort(m_found, {}, &Found::place);
        for (Found& found : m_found) all.push_back(std::move(found.hit));
    }

private:
    struct Found {
        DrawingPlace place;
        Hit hit;
    };

    void VisitInside(const Scenode& node, const Ray& ray, int layer, DrawingPlace& place) {
        if (node.Layer() != 0) layer = node.Layer();
        const std::optional<Vec2> point = ray.Meet();
        bool clips = false;
        if (point)
            for (const auto& component : node.Components()) {
                if (!component->IsAwake()) continue;
                clips |= component->ClipsChildren();
                if (component->ClipsChildren() && !Contains(component->Bounds(), *point)) return;
                const auto* graphic = dynamic_cast<const Graphic*>(component.get());
                if (graphic && m_mask >> layer & 1 && graphic->IsHitTarget() && graphic->Hits(*point) && Takes(node))
                    m_found.push_back({place, {const_cast<Scenode*>(&node), m_camera, *point}});
            }
        // A mask's extent is flat, but what stands below it may be turned out of its plane.
        const Box room = clips ? Box::Everywhere() : ray.Through(node.Extent());
        node.EachChildIn(room, [&](const Scenode& child) {
            if (const std::optional<Ray> inner = ray.Into(child)) Visit(child, *inner, layer, place);
        });
    }

    static bool Contains(const Box& box, Vec2 point) {
        return point.x >= box.min.x && point.x < box.max.x && point.y >= box.min.y && point.y < box.max.y;
    }
    bool Takes(const Scenode& node) const {
        return std::ranges::all_of(node.Components(), [&](const auto& component) {
            const auto* filter = dynamic_cast<const HitFilter*>(component.get());
            return !filter || !component->IsAwake() || filter->TakesHit(m_screen, *m_camera);
        });
    }

    Vec2 m_screen;
    Ref<Camera> m_camera;
    uint32_t m_mask;
    int m_groups = 0;
    std::vector<Found> m_found;
};
}

std::vector<Hit> HitsAt(Vec2 screen) {
    std::vector<Hit> hits;
    for (const Ref<Camera>& camera : Camera::All()) {
        if (camera->Target()) continue; // its picture is shown elsewhere
        const Vec3 near = camera->ScreenToWorld({screen.x, screen.y, camera->Near()}),
                   far = camera->ScreenToWorld({screen.x, screen.y, camera->Far()});
        Search search(screen, camera);
        DrawingPlace place;
        for (const auto& root : Scenode::Roots())
            if (const std::optional<Ray> ray = Ray{near, far - near}.Into(*root); ray && root->IsActive())
                search.Visit(*root, *ray, 0, place);
        search.TakeHits(hits);
    }
    std::ranges::reverse(hits);
    return hits;
}
