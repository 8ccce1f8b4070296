#include "engine/render/Display.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/render/CameraView.h"
#include "engine/render/OffscreenLayers.h"
#include "engine/render/ScreenPainter.h"

namespace {
/// How the screen's pixels, from the lower left corner, lie on the target.
Matrix ScreenLens() {
    const Vec2 size = Camera::ScreenSize();
    return Matrix(Affine{{2 / size.x, 0, 0}, {0, 2 / size.y, 0}, {0, 0, 1}, {-1, -1, 0}});
}

/// Takes everything and draws nothing.
class NullPainter final : public Painter {
public:
    void Quads(const Style&, std::span<const Corner>) override {}
    void Triangles(const Style&, std::span<const Corner>, std::span<const uint16_t>) override {}
    void AsOne(float, const std::function<void(float)>&) override {}
    const Affine& Place() const override { return m_place; }
    Vec2 ToPixel(Vec3 point) const override { return point.XY(); }

private:
    Affine m_place;
};

class Frame {
public:
    std::unique_ptr<Renderer> renderer;
    std::vector<Pass> passes; // those of the cameras, and one for what lies over everything
    int64_t shown = 0;
    bool isResting = false; // draws scenery in every second frame

    static Frame& Get() {
        static Frame* frame = new Frame; // never freed, because textures may outlive everything else
        return *frame;
    }

    /// Paints the scene, unless nothing in it has changed.
    void PaintScene() {
        if (!renderer || m_isHidden) return m_overlay.reset();
        m_overlay.emplace(m_batcher, ScreenLens(), Camera::ScreenSize());
        const Changes changes = CountChanges();
        if (m_seen == changes && !passes.empty()) return;
        m_skips = isResting && !m_skips && m_seen.movement == changes.movement;
        if (m_skips) return;

        size_t used = 0;
        std::vector<Ref<Camera>> cameras = Camera::All();
        // What is drawn into textures is ready before it is shown.
        std::ranges::stable_partition(cameras, [](const Ref<Camera>& camera) { return camera->Target() != nullptr; });
        for (const Ref<Camera>& camera : cameras) {
            if (!camera) continue;
            const std::shared_ptr<RenderTexture>& target = camera->Target();
            if (used == 0 || passes[used - 1].target.Get() != target.get() || camera->ClearColor()) {
                if (used > 0) m_batcher.Finish(passes[used - 1].list);
                if (used == passes.size()) passes.emplace_back();
                Pass& pass = passes[used++];
                pass.target = target.get();
                pass.toScreen = !target;
                pass.clear = camera->ClearColor();
            }
            CameraView(*camera, m_batcher, m_layers).Paint();
        }
        if (used > 0) m_batcher.Finish(passes[used - 1].list);
        passes.resize(used + 1);
        passes.back() = {};
        m_layers.Finish(passes);
        m_seen = CountChanges(); // painting may have put new characters into a texture
        m_isNew = true;
    }

    Painter& Overlay() {
        static NullPainter nullPainter;
        return m_overlay ? static_cast<Painter&>(*m_overlay) : nullPainter;
    }
    void ClipOverlay(std::optional<Rect> pixels) {
        if (!m_overlay) return;
        m_overlayMasks = {};
        m_overlay->SetMasks(m_overlayMasks);
        if (pixels) m_overlayMasks = m_overlay->Within(Box::Of(*pixels));
    }

    void Show() {
        if (!m_overlay || passes.empty()) return;
        DrawList overlay;
        m_batcher.Finish(overlay);
        if (!Same(overlay, passes.back().list)) {
            passes.back().list = std::move(overlay);
            m_isNew = true;
        }
        if (!m_isNew) return;
        // While new pictures are decoded, the frame before stays on the screen. The game goes on meanwhile.
        if (m_heldBack < MostHeldBack && !renderer->Prepare(passes)) return (void)++m_heldBack;
        m_heldBack = 0;
        m_isNew = false;
        ++shown;
        renderer->Draw(passes);
        renderer->Show();
    }

    void Refresh() { m_isNew = true; }
    void Hide(bool hidden) {
        m_isHidden = hidden;
        Refresh();
    }

    void Forget() {
        passes.clear();
        m_overlay.reset();
    }

private:
    struct Changes {
        uint64_t movement = 0, scenery = 0;
        bool operator==(const Changes&) const = default;
    };
    static Changes CountChanges() {
        const uint64_t scenery = Scenode::SceneryCount();
        return {Scenode::ChangeCount() - scenery + Texture::ChangeCount(), scenery};
    }
    static bool Same(const DrawList& a, const DrawList& b) {
        return a.indices == b.indices && a.vertices == b.vertices &&
               std::ranges::equal(a.batches, b.batches, {}, &Batch::material, &Batch::material);
    }

    static constexpr int MostHeldBack = 12;

    Batcher m_batcher;
    OffscreenLayers m_layers;
    std::optional<ListPainter> m_overlay;
    Masks m_overlayMasks;
    Changes m_seen;
    bool m_isNew = false, m_isHidden = false, m_skips = false;
    int m_heldBack = 0; // frames since the last that was shown
};

const bool s_joined = [] {
    Engine::Draw.Add([] { Frame::Get().PaintScene(); });
    Engine::Show.Add([] {
        Guard("the last to paint", [] { ScreenPainter::Last()(); });
        Frame::Get().Show();
    });
    Engine::Paused.Add([](bool paused) { Frame::Get().Hide(paused); });
    return true;
}();
}

void Display::Use(std::unique_ptr<Renderer> renderer) {
    Frame::Get().Forget();
    Frame::Get().renderer = std::move(renderer);
}

int64_t Display::FramesShown() { return Frame::Get().shown; }
void Display::Refresh() { Frame::Get().Refresh(); }
void Display::Hide(bool hidden) { Frame::Get().Hide(hidden); }
void Display::Rest(bool resting) { Frame::Get().isResting = resting; }
std::span<const Pass> Display::Passes() { return Frame::Get().passes; }

Picture Display::Shoot() {
    Frame& frame = Frame::Get();
    if (!frame.renderer || frame.passes.empty()) throw std::runtime_error("nothing has been drawn yet");
    frame.renderer->Draw(frame.passes);
    return frame.renderer->Read();
}

Painter& ScreenPainter::Get() { return Frame::Get().Overlay(); }

Signal<>& ScreenPainter::Last() {
    static Signal<> last;
    return last;
}

void ScreenPainter::Fill(Rect pixels, Color color) { Get().Fill(pixels, color); }
void ScreenPainter::ClipTo(std::optional<Rect> pixels) { Frame::Get().ClipOverlay(pixels); }
