/*
 * Runs Dear ImGui as a layer over the game and keeps the list of titled panels drawn in it. The
 * static functions only read and change a shared State, so panels can be added, opened or sized
 * before a host exists. Show creates the PanelHost, which gathers pointer and key input as it
 * arrives and hands it to ImGui once a frame. Each frame goes from NewFrame through the menu, the
 * open panels and the Drawing listeners to Render, whose triangles PanelPainter puts on the
 * screen.
 */
#include "engine/panels/Panels.h"
#include "engine/device/Desktop.h"
#include "engine/device/Launch.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointers.h"
#include "engine/object/Guard.h"
#include "engine/panels/PanelPainter.h"
#include "engine/render/ScreenPainter.h"
#include <cfloat>
#include <imgui.h>
#include <imgui_internal.h>

namespace {
struct Panel {
    std::string title;
    Handler<> draw;
    // In parts of the screen, counted from the upper left: x = 0.25 on a screen 1920 wide is pixel
    // 480.
    Rect place;
    bool isOpen = false;
};

class PanelHost;

struct State {
    std::vector<Panel> panels; // in the order in which they joined
    Signal<> drawing;
    Ref<PanelHost> host;
    float fontSize = 20;

    // The pointer goes into the vector, so it holds only until a panel is added or erased.
    Panel* Find(std::string_view title) {
        const auto found = std::ranges::find(panels, title, &Panel::title);
        return found == panels.end() ? nullptr : &*found;
    }
};

// The position in this table is the index into io.KeysDown: OnCreate enters it in KeyMap and
// BeginFrame fills the same slot, so Tab is 0 and Left is 1.
constexpr struct {
    ImGuiKey_ key;
    std::string_view name;
} KeyNames[] = {
    {ImGuiKey_Tab, "Tab"},
    {ImGuiKey_LeftArrow, "Left"},
    {ImGuiKey_RightArrow, "Right"},
    {ImGuiKey_UpArrow, "Up"},
    {ImGuiKey_DownArrow, "Down"},
    {ImGuiKey_PageUp, "PageUp"},
    {ImGuiKey_PageDown, "PageDown"},
    {ImGuiKey_Home, "Home"},
    {ImGuiKey_End, "End"},
    {ImGuiKey_Delete, "Delete"},
    {ImGuiKey_Backspace, "Backspace"},
    {ImGuiKey_Enter, "Return"},
    {ImGuiKey_Escape, "Escape"},
    {ImGuiKey_A, "A"},
    {ImGuiKey_C, "C"},
    {ImGuiKey_V, "V"},
    {ImGuiKey_X, "X"},
    {ImGuiKey_Y, "Y"},
    {ImGuiKey_Z, "Z"},
};

// The engine counts y from the lower edge, ImGui from the upper: on a screen 1080 high, 1000
// becomes 80.
ImVec2 FromTop(Vec2 pixels) { return {pixels.x, Camera::ScreenSize().y - pixels.y}; }

/// Dark blue and gold, like the game. Sizes are made for a font of 16 pixels.
ImGuiStyle MakeStyle(float fontSize) {
    ImGuiStyle style;
    style.WindowPadding = {12, 10};
    style.FramePadding = {8, 4};
    style.ItemSpacing = {8, 6};
    style.ScrollbarSize = 14;
    style.WindowRounding = style.PopupRounding = 6;
    style.FrameRounding = style.ScrollbarRounding = style.GrabRounding = 4;
    style.WindowTitleAlign = {0, 0.5f};
    style.WindowMenuButtonPosition = ImGuiDir_None;
    style.AntiAliasedLinesUseTex = false; // there is no texture
    // Scales only what was set before it: at font size 20 the factor is 1.25 and a padding of 12
    // becomes 15. The borders are set afterwards, so they stay one pixel wide.
    style.ScaleAllSizes(fontSize / 16);
    style.WindowBorderSize = style.PopupBorderSize = 1;

    const ImVec4 night{0.06f, 0.07f, 0.12f, 0.94f}, ink{0.12f, 0.14f, 0.22f, 1}, raised{0.19f, 0.22f, 0.33f, 1},
        gold{0.93f, 0.76f, 0.42f, 1}, dimGold{0.93f, 0.76f, 0.42f, 0.35f}, paper{0.93f, 0.92f, 0.88f, 1};
    const struct {
        ImVec4 color;
        std::initializer_list<ImGuiCol_> of;
    } colors[] = {
        {paper, {ImGuiCol_Text}},
        {night, {ImGuiCol_WindowBg, ImGuiCol_PopupBg}},
        {{0, 0, 0, 0}, {ImGuiCol_ChildBg, ImGuiCol_ScrollbarBg}},
        {ink,
         {ImGuiCol_FrameBg, ImGuiCol_TitleBg, ImGuiCol_TitleBgCollapsed, ImGuiCol_Button, ImGuiCol_Header, ImGuiCol_Tab,
          ImGuiCol_TableHeaderBg}},
        {raised,
         {ImGuiCol_FrameBgHovered, ImGuiCol_FrameBgActive, ImGuiCol_TitleBgActive, ImGuiCol_ButtonHovered,
          ImGuiCol_HeaderHovered, ImGuiCol_TabHovered, ImGuiCol_TabActive, ImGuiCol_ScrollbarGrab}},
        {dimGold,
         {ImGuiCol_Border, ImGuiCol_Separator, ImGuiCol_ButtonActive, ImGuiCol_HeaderActive,
          ImGuiCol_ScrollbarGrabHovered, ImGuiCol_TextSelectedBg, ImGuiCol_ResizeGrip}},
        {gold,
         {ImGuiCol_CheckMark, ImGuiCol_SliderGrab, ImGuiCol_SliderGrabActive, ImGuiCol_ScrollbarGrabActive,
          ImGuiCol_ResizeGripHovered, ImGuiCol_ResizeGripActive, ImGuiCol_SeparatorHovered, ImGuiCol_SeparatorActive,
          ImGuiCol_PlotLines, ImGuiCol_PlotHistogram}},
    };
    // Colours that aren't in the table keep the defaults of ImGuiStyle's constructor.
    for (const auto& [color, of] : colors)
        for (const ImGuiCol_ part : of) style.Colors[part] = color;
    return style;
}

/// Connects Dear ImGui with the screen, the pointer and the keys.
class PanelHost : public Component {
    void OnCreate() override;
    void OnDestroy() override;

    void RunFrame();
    // True when the input belongs to a panel.
    bool Take(const PointerInput& input);
    void BeginFrame();
    void DrawMenu();
    void DrawPanels();
    void EndFrame();
    /// Closes the ImGui windows that a failed function left open.
    static void EndWindows() { ImGui::ErrorCheckEndFrameRecover(nullptr); }

    // The context only borrows this atlas, so it must live until OnDestroy has destroyed the
    // context.
    std::unique_ptr<ImFontAtlas> m_font = PanelPainter::MakeFont();
    float m_styledFor = 0; // font size
    Vec2 m_pointer{-1, -1};
    // m_isPressed is how the button stands now; m_wasPressed keeps a press until the next
    // BeginFrame has passed it on.
    bool m_isPressed = false, m_wasPressed = false, m_isGone = true;
    bool m_isTyping = false;
    std::vector<int> m_held; // pointers that went down on a panel
};

void PanelHost::OnCreate() {
    ImGui::CreateContext(m_font.get());
    ImGuiIO& io = ImGui::GetIO();
    // Without the ini file ImGui stores no window places, so each new context begins with the
    // places given to Panels::Add.
    io.IniFilename = io.LogFilename = nullptr;
    // Lets a draw list exceed what 16-bit indices reach; the painter must then add each command's
    // VtxOffset.
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    io.ConfigWindowsMoveFromTitleBarOnly = true;
    io.SetClipboardTextFn = [](void*, const char* text) { Desktop::CopyText(text); };
    io.GetClipboardTextFn = [](void*) {
        // Static, because ImGui gets a bare pointer, which must still be valid after the return.
        static std::string text;
        return (text = Desktop::PasteText()).c_str();
    };
    for (int i = 0; i < static_cast<int>(std::size(KeyNames)); ++i) io.KeyMap[KeyNames[i].key] = i;
    Keys::Happened().AddFor(this, [](const KeyInput& input) {
        ImGuiIO& to = ImGui::GetIO();
        to.KeyCtrl = input.control;
        to.KeyShift = input.shift;
        if (input.kind == KeyInput::Text && to.WantTextInput) to.AddInputCharactersUTF8(input.text.c_str());
    });
    ScreenPainter::Last().Add(*this, &PanelHost::RunFrame); // also over what dims the screen
    // The Ref is tested first, so that a handler that outlasts the host takes nothing.
    Pointers::AddFirst([host = Ref(this)](const PointerInput& input) { return host && host->Take(input); });
}

void PanelHost::OnDestroy() { ImGui::DestroyContext(); }

bool PanelHost::Take(const PointerInput& input) {
    const ImVec2 at = FromTop(input.position);
    // Goes by the windows as ImGui kept them from earlier frames. Those without mouse input let
    // the pointer through.
    const bool isOver = std::ranges::any_of(ImGui::GetCurrentContext()->Windows, [&](const ImGuiWindow* window) {
        return window->WasActive && !(window->Flags & ImGuiWindowFlags_NoMouseInputs) &&
               window->OuterRectClipped.Contains(at);
    });
    // Must be asked before m_held changes below, or the release of a held pointer would no longer
    // count as the panel's.
    const bool isHeld = std::ranges::count(m_held, input.pointer) > 0;
    const bool isDown = std::ranges::any_of(
        Pointers::All(), [&](const Pointer& pointer) { return pointer.id == input.pointer && pointer.isDown; });
    // ImGui knows one mouse, so only pointer 0 moves it. Its presses count beside the panels too,
    // which lets ImGui close a popup on a click elsewhere.
    if (input.pointer == 0) {
        m_pointer = input.position;
        m_isGone = input.kind == PointerInput::Lost;
        if (input.kind == PointerInput::Down) m_isPressed = m_wasPressed = true;
        if (input.kind == PointerInput::Up || m_isGone) m_isPressed = false;
        if (isOver) ImGui::GetIO().MouseWheel += input.wheel.y, ImGui::GetIO().MouseWheelH -= input.wheel.x;
    }
    if (input.kind == PointerInput::Down && isOver) {
        m_held.push_back(input.pointer);
        Pointers::Select(nullptr);
        return true;
    }
    if (input.kind == PointerInput::Up || input.kind == PointerInput::Lost) std::erase(m_held, input.pointer);
    // A pointer that went down on a panel stays with it even when dragged off. One that went down
    // elsewhere and is dragged over a panel is not taken; one that merely hovers there is.
    return isHeld || (isOver && !isDown);
}

void PanelHost::RunFrame() {
    BeginFrame();
    DrawMenu();
    DrawPanels();
    // Listeners run between NewFrame and Render, so they can open windows of their own; EndWindows
    // closes what they leave open.
    Service<State>().drawing();
    EndWindows();
    EndFrame();
}

void PanelHost::BeginFrame() {
    ImGuiIO& io = ImGui::GetIO();
    const float fontSize = Service<State>().fontSize;
    // The style is built anew instead of rescaled, since repeated scaling would multiply the
    // factors.
    if (std::exchange(m_styledFor, fontSize) != fontSize) ImGui::GetStyle() = MakeStyle(fontSize);
    // The font has size 1, so the scale is the size in pixels.
    io.FontGlobalScale = fontSize;
    io.DisplaySize = FromTop({Camera::ScreenSize().x, 0});
    // ImGui needs a time step above zero, also when the clock yields none.
    io.DeltaTime = std::max(Clock::UnscaledDelta(), 1e-4f);
    // ImGui must also see a press that ended before this frame. After it, a finger stays until ImGui has seen its
    // release.
    const bool wasDown = std::exchange(io.MouseDown[0], m_isPressed || m_wasPressed);
    m_wasPressed = false;
    // Say a finger goes down and is lost before one frame. Frame 1 shows the button down, frame 2
    // releases it at the same place because wasDown is true, and only frame 3 moves the mouse
    // away.
    if (m_isGone && !wasDown && !io.MouseDown[0])
        io.MousePos = {-FLT_MAX, -FLT_MAX};
    else
        io.MousePos = FromTop(m_pointer);
    for (size_t i = 0; i < std::size(KeyNames); ++i)
        io.KeysDown[i] = Keys::IsDown(KeyNames[i].name) || Keys::IsPressedNow(KeyNames[i].name);
    ImGui::NewFrame();
}

void PanelHost::DrawMenu() {
    ImGui::SetNextWindowPos({ImGui::GetIO().DisplaySize.x / 2, 0}, ImGuiCond_Always, {0.5f, 0});
    ImGui::SetNextWindowBgAlpha(0);
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::PushStyleVar(ImGuiStyleVar_WindowBorderSize, 0);
    ImGui::Begin("menu", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoMove);
    // Begin has already used both values; popping them here keeps them from the popup.
    ImGui::PopStyleVar(2);
    if (ImGui::SmallButton(" ··· ")) ImGui::OpenPopup("panels");
    ImGui::SetNextWindowPos({ImGui::GetIO().DisplaySize.x / 2, ImGui::GetItemRectMax().y}, ImGuiCond_Always, {0.5f, 0});
    if (ImGui::BeginPopup("panels")) {
        for (Panel& panel : Service<State>().panels) ImGui::MenuItem(panel.title.c_str(), nullptr, &panel.isOpen);
        ImGui::EndPopup();
    }
    ImGui::End();
}

void PanelHost::DrawPanels() {
    std::vector<Panel>& panels = Service<State>().panels;
    std::erase_if(panels, [](const Panel& panel) { return !panel.draw.IsLive(); });
    const ImVec2 screen = ImGui::GetIO().DisplaySize;
    for (const Panel& panel : std::vector(panels)) { // they may add others, or end
        if (!panel.isOpen) continue;
        ImGui::SetNextWindowPos({panel.place.x * screen.x, panel.place.y * screen.y}, ImGuiCond_FirstUseEver);
        ImGui::SetNextWindowSize({panel.place.width * screen.x, panel.place.height * screen.y}, ImGuiCond_FirstUseEver);
        // The loop runs over copies, so the close button writes to this local, and SetOpen then
        // finds the real panel by its title.
        bool isOpen = true;
        const bool shows = ImGui::Begin(panel.title.c_str(), &isOpen);
        // ImGui wants an End for every Begin, also when it returned false. After a failed draw,
        // inner windows may still be open, so EndWindows closes them all, this one included.
        if (!shows || Guard(panel.title, [&] { panel.draw(); }))
            ImGui::End();
        else
            EndWindows();
        if (!isOpen) Panels::SetOpen(panel.title, false);
    }
}

void PanelHost::EndFrame() {
    const bool wantsText = ImGui::GetIO().WantTextInput;
    // Acts only when the wish for text changes. Typing isn't stopped while something is selected
    // through Pointers.
    if (std::exchange(m_isTyping, wantsText) != wantsText) {
        if (wantsText)
            Keys::StartTyping({m_pointer.x, m_pointer.y, 1, Panels::FontSize()});
        else if (!Pointers::Selected())
            Keys::StopTyping();
    }
    // Completes the frame; GetDrawData has the new triangles only after this.
    ImGui::Render();
    PanelPainter::Paint(*ImGui::GetDrawData());
}
}

void Panels::Show() {
    Ref<PanelHost>& host = Service<State>().host;
    // A second call changes nothing while the host lives.
    if (!host) host = Scenode::Create("Panels").Add<PanelHost>();
}
bool Panels::AreShown() { return static_cast<bool>(Service<State>().host); }

void Panels::Add(const std::string& title, Handler<> draw, Rect place) {
    // A known title only gets the new function; its place and whether it is open stay. A new panel
    // starts open only if the launch option "panel" equals its title.
    if (Panel* known = Service<State>().Find(title))
        known->draw = std::move(draw);
    else
        Service<State>().panels.push_back({title, std::move(draw), place, Launch::Option("panel") == title});
}
void Panels::SetOpen(const std::string& title, bool open) {
    // An unknown title is ignored.
    if (Panel* panel = Service<State>().Find(title)) panel->isOpen = open;
}
bool Panels::IsOpen(const std::string& title) {
    const Panel* panel = Service<State>().Find(title);
    return panel && panel->isOpen;
}
Signal<>& Panels::Drawing() { return Service<State>().drawing; }

// Takes effect at the next BeginFrame, which compares it with m_styledFor.
void Panels::SetFontSize(float pixels) { Service<State>().fontSize = pixels; }
float Panels::FontSize() { return Service<State>().fontSize; }
