#include "client/assets/TexturePackerHelper.h"
#include "client/audio/AudioPlayManager.h"
#include "client/motion/UIAnimPlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/components/TextEffects.h"
#include "engine/object/Log.h"
#include "engine/render/Opacity.h"
#include "engine/scene/Template.h"
#include "engine/text/Utf8.h"
#include "engine/video/VideoClip.h"
#include "game/player/AttributeManager.h"
#include "game/story/PlotCtrl.h"
#include "game/story/PlotWindow.h"
#include "game/story/StoryTables.h"
#include "tables/img_bg.h"
#include "tables/img_cg.h"
#include "tables/img_dialog_box_avatar.h"
#include "tables/res_cg_anim.h"
#include "tables/res_cg_kavro.h"
#include "tables/sod_bg_effect.h"
#include "tables/sod_bg_music.h"
#include "tables/sod_dialog_dubbing.h"

namespace {
constexpr int MusicChannel = 0, SoundChannel = 1, VoiceChannel = 10001;
constexpr int AutoplayStartID = 30096, AutoplayRunningID = 30097;
constexpr float CGFadeTime = 0.5f, CGHoldTime = 1, FilmPauseTime = 0.5f;

void SetOpacity(const Ref<Scenode>& part, float amount) { part->GetOrAdd<Opacity>().Set(amount); }
/// Fades a part of the screen with all that is in it.
void FadePart(const Ref<Scenode>& part, float from, float to, float seconds) {
    AnimSystem::CustomMethodToFloat({part->GetOrAdd<Opacity>(), &Opacity::Set},
                                    {.target = part, .from = from, .to = to, .time = UnscaledSeconds(seconds)});
}
/// Returns the seconds that it takes.
float FadeOut(const Ref<Scenode>& part, float seconds) {
    if (!part || !part->IsActive()) return 0;
    FadePart(part, 1, 0, seconds);
    return seconds;
}
template<class Row> Ref<AudioAsset> PlayOn(int channel, int id, const MusicOptions& options) {
    const std::string name = StoryAsset<Row>(id);
    return name.empty() ? nullptr : AudioPlayManager::PlayMusic2D(name, channel, options);
}
}

void PlotView::OnUIInitCompleted() {
    m_roles.emplace(Root().character_drawing, Model().look.canBlink);
    m_choices.Init(Root().Options_right_scrv);
    Root().dialog_box_btn->AddListenerOne([this] { Ctrl().Tap(); });
    Root().story_tiaoguo_btn->AddListenerOne([this] { Ctrl().AskToSkip(); });
    Root().story_zhanting_btn->AddListenerOne([this] { Ctrl().ChangeAutoplay(); });
    Root().barrage_btn->AddListenerOne([this] { Ctrl().ChangeComments(); });
}

void PlotView::OnShow() {
    const auto& root = Root();
    for (const Ref<Scenode>& part :
         {root.dialog_box, root.title_UI, root.Options_nic, Ref<Scenode>(root.cg_img->Node()),
          Ref<Scenode>(root.mp4_anim->Node()), Ref<Scenode>(BG().bg_image->Node())}) {
        AnimSystem::StopAnim(part); // of a story that was closed while it faded
        SetOpacity(part, 1);
    }
    for (const Ref<Scenode>& part : {root.dialog_box, root.title_UI, root.Options_nic}) part->SetActive(false);
    root.function_button->SetActive(true);
    BG().bg_image->SetPicture(nullptr);
    MoveBackdrop(BackdropEffect::Rest);
    HideCG();
}

void PlotView::OnRefresh() {
    Root().story_zhanting_btn->Node().Get<Image>()->SetPicture(
        TexturePackerHelper::GetSprite(Model().isAutoplay ? AutoplayRunningID : AutoplayStartID));
}

void PlotView::OnClose() {
    m_roles->Clear();
    m_choices.SetCount(0);
    HideCG();
    ShowParticles(9);
}

void PlotView::Prepare(const StorySession& session) {
    if (session.bg) {
        PlayOn<sod_bg_musicCSVData>(MusicChannel, session.bg->music_id, {});
        PlayOn<sod_bg_effectCSVData>(SoundChannel, session.bg->sound_id, {.isLoop = false});
        ShowParticles(session.bg->full_screen_effects);
        const auto backdrop = HoldStoryAsset<img_bgCSVData, Sprite>(session.bg->bg_img_id);
        if (backdrop || session.bg->full_screen_effects == 0) BG().bg_image->SetPicture(backdrop);
    }
    const int part = session.session ? session.session->role_or_cg : 0;
    if (part == SessionPart::Roles || part == SessionPart::RolesWithoutCG) m_roles->Place(session.roles);
    Root().dialog_box->SetActive(false);
}

void PlotView::ShowParticles(int effect) {
    static const std::map<int, const char*> Effects{
        {1, "lantern_motes"}, {2, "lantern_motes"}, {3, "petals"}, {4, "sunlight"}, {9, ""}};
    const auto found = Effects.find(effect);
    Scenode& air = *BG().air_nilc;
    if (found == Effects.end() || (air.ChildCount() > 0 && air.Child(0).Name() == found->second)) return;
    if (air.ChildCount() > 0) air.Child(0).Destroy();
    if (!*found->second) return;
    if (const auto particles = OrNone([&] { return ResourceManager::Hold<Template>(found->second); }))
        particles->Create(air).SetName(found->second);
}

void PlotView::ShowTitle(const std::string& title) {
    Root().title_UI->SetActive(!title.empty());
    if (title.empty()) return;
    Root().title_text->SetText(title);
    const auto show = [card = Root().title_UI](float time) {
        if (card) SetOpacity(card, std::clamp(std::min(time, 2 - time) * 2, 0.f, 1.f));
    };
    AnimSystem::CustomMethodToFloat(CallBack<float>(show),
                                    {.target = Root().title_UI, .from = 0, .to = 2, .time = UnscaledSeconds(2)});
}

void PlotView::MoveBackdrop(int effect) {
    constexpr Vec3 Low{0, -228, 0}, High{0, 228, 0};
    const Ref<Image> picture = BG().bg_image;
    Scenode& frame = *picture->Node().Parent();
    UIRect& rect = UIRect::Get(frame);
    const auto move = [&](Vec3 from, Vec3 to) {
        frame.SetLocalScale({Model().look.growth, Model().look.growth, 1});
        rect.SetAnchoredPosition3D(from);
        UIAnimPlus::UIAnimMove(rect, to, UnscaledSeconds(2));
    };
    const auto grow = [&](float by) { picture->Node().SetLocalScale(picture->Node().LocalScale() + Vec3{by, by, 0}); };
    switch (effect) {
    case BackdropEffect::Rise: return move(Low, High);
    case BackdropEffect::Shake: return UIAnimPlus::UIAnimPingPangX(rect, 1, 4);
    case BackdropEffect::FadeIn: return UIAnimPlus::UIAnimAlpha(picture, 0, 1, 2);
    case BackdropEffect::Grow: return grow(0.2f);
    case BackdropEffect::Shrink: return grow(-0.2f);
    case BackdropEffect::Drop: return move(High, Low);
    case BackdropEffect::Rest:
        AnimSystem::StopAnim(frame);
        picture->Node().SetLocalScale({1, 1, 1});
        picture->SetTint({});
        frame.SetLocalScale({1, 1, 1});
        return rect.SetAnchoredPosition({});
    default: return;
    }
}

float PlotView::ShowCG(const func_cgCSVData& cg) {
    switch (cg.effect_type) {
    case CGEffect::Figure: return HideCG(), ShowFigure(cg.type_kavro);
    case CGEffect::Film: return HideCG(), ShowFilm(cg.type_anim);
    case CGEffect::Picture: return HideCG(), ShowPicture(cg.cg_image_id);
    case CGEffect::Hide: HideCG(); [[fallthrough]];
    default: return 0;
    }
}

float PlotView::ShowFigure(int id) {
    const auto original = HoldStoryAsset<res_cg_kavroCSVData, Template>(id);
    if (!original) return Log::Error("id为", id, "的CG动画资源不存在"), 0.f;
    m_figure = original->Create(Root().bg_kavro);
    FadePart(m_figure, 0, 1, CGFadeTime);
    return CGFadeTime + CGHoldTime;
}

float PlotView::ShowFilm(int id) {
    const auto film = HoldStoryAsset<res_cg_animCSVData, VideoClip>(id);
    if (!film) return 0;
    Root().mp4_anim->Node().SetActive(true);
    Root().mp4_anim->SetClip(film);
    Root().mp4_anim->Play();
    return film->Length() + FilmPauseTime;
}

float PlotView::ShowPicture(int id) {
    const auto picture = HoldStoryAsset<img_cgCSVData, Sprite>(id);
    if (!picture) return Log::Error("id为", id, "的CG资源图片不存在"), 0.f;
    Root().cg_img->Node().SetActive(true);
    Root().cg_img->SetPicture(picture);
    UIAnimPlus::UIAnimAlpha(Root().cg_img, 0, 1, CGFadeTime);
    return CGFadeTime + CGHoldTime;
}

void PlotView::HideCG() {
    if (m_figure) {
        AnimSystem::StopAnim(m_figure);
        m_figure->Destroy();
    }
    Root().mp4_anim->SetClip(nullptr);
    Root().mp4_anim->Node().SetActive(false);
    Root().cg_img->Node().SetActive(false);
}

void PlotView::PauseFilm(bool isPaused) {
    if (!Root().mp4_anim->Node().IsActive()) return;
    if (isPaused)
        Root().mp4_anim->Pause();
    else
        Root().mp4_anim->Play();
}

float PlotView::Speak(const func_dialog_boxCSVData* box) {
    Root().dialog_box->SetActive(box);
    if (!box) return 0;
    m_roles->Light(box->speaker_id);
    ShowName(*box);
    Root().next_image->Node().SetActive(false);
    Root().text_display_text->SetText("");
    const auto& sizes = Model().look.fontSizes;
    if (box->content_size > 0 && box->content_size < static_cast<int>(sizes.size()))
        Root().text_display_text->SetFontSize(sizes[box->content_size]);
    const UIRect& place = UIRect::Get(*Root().dialog_box);
    if (box->effect == BoxEffect::Jump) UIAnimPlus::UIAnimPingPangY(place, box->amplitude_time, 2);
    if (box->effect == BoxEffect::Shake) UIAnimPlus::UIAnimPingPangX(place, box->amplitude_time, 4);
    const auto voice = PlayOn<sod_dialog_dubbingCSVData>(VoiceChannel, box->dubbing, {.isLoop = false, .fadeTime = 0});
    return voice ? voice->Length() : 0;
}

void PlotView::ShowName(const func_dialog_boxCSVData& box) {
    constexpr int WithPortrait = 3;
    struct Plate {
        int place;
        Ref<Scenode> plate;
        Ref<Text> name;
    };
    const auto& root = Root();
    std::string name = LanguageManage::GetLang(box.speaker_name);
    if (name == "#myname") name = AttributeManager::Name();
    for (const Plate& plate : {Plate{1, root.dialog_box_name_left_nilc, root.role_name_lift_text},
                               Plate{2, root.dialog_box_name_right_nilc, root.role_name_right_text},
                               Plate{WithPortrait, root.dialog_box_name_under_nilc, root.head_portrait_txt}}) {
        plate.plate->SetActive(plate.place == box.name_box_po && (!name.empty() || plate.place == WithPortrait));
        plate.name->SetText(name);
    }
    if (box.name_box_po != WithPortrait) return;
    if (const auto portrait = HoldStoryAsset<img_dialog_box_avatarCSVData, Sprite>(box.avatar_id))
        root.head_portrait_image->SetPicture(portrait);
}

void PlotView::Write(const std::string& line, size_t written) {
    Text& text = *Root().text_display_text;
    text.SetText(line);
    text.Node().GetOrAdd<UnfinishedText>().Show(Utf8::Length(std::string_view(line).substr(0, written)));
}

void PlotView::ShowChoices(const std::vector<std::string>& choices) {
    Root().next_image->Node().SetActive(choices.empty());
    Root().Options_nic->SetActive(!choices.empty());
    m_choices.RefreshChile = [this, &choices](UIOptions_nilc& cell, int index) {
        cell.Options_txt->SetText(choices[index]);
        cell.Options_btn->AddListenerOne([this, index] { Ctrl().Choose(index); });
    };
    m_choices.SetCount(static_cast<int>(choices.size()));
}

void PlotView::End() {
    Root().function_button->SetActive(false);
    m_roles->Clear();
}

float PlotView::Fade(int part) {
    switch (part) {
    case 0: return FadeOut(Root().Options_nic, 0.5f);
    case 1:
        return std::max({FadeOut(Root().dialog_box, 0.5f), FadeOut(Root().cg_img->Node(), 0.5f),
                         FadeOut(Root().mp4_anim->Node(), 0.5f), FadeOut(m_figure, 0.5f)});
    case 2: AnimSystem::StopAnim(Root().title_UI); return FadeOut(Root().title_UI, 0.5f);
    default: return FadeOut(BG().bg_image->Node(), 1);
    }
}

void PlotView::Leave() {
    AudioPlayManager::StopMusicAll2D();
    if (Model().look.staysOpen)
        OnClose(); // what it shows goes all the same
    else
        PlotWindow::CloseWindow();
}
