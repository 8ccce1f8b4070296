/*
 * Turns rows of the game's tables into a common form and shows them as copies of one template
 * object. The component looks up its kind by name, calls the function that builds the list for it,
 * and fills one clone for each exhibit in the chosen range. The names of the objects inside a
 * clone decide what they receive, so the picture names used by the builders must agree with those
 * in the templates. A builder leaves out what its table doesn't offer, and those fields keep their
 * defaults.
 */
#include "client/assets/ResourceManager.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "tables/character.h"
#include "tables/client_res_anim.h"
#include "tables/enemyarmy.h"
#include "tables/img_bg.h"
#include "tables/img_cg.h"
#include "tables/item.h"
#include "tables/missions_normal_map.h"
#include "tables/skill_buff.h"
#include "tables/skillconfig.h"

namespace {
using Picture = std::shared_ptr<Sprite>;

/// One thing as the tables describe it, by the names of the objects that show it.
struct Exhibit {
    // From the name of an object to the picture it gets; such a match goes before the special
    // names in Fill.
    std::map<std::string, Picture> pictures;
    std::string name;
    int figure = 0; // client_res_anim
    int stars = 0;
    std::string skills;
};

// Returns by value, while Heroes and ShowFigure hold on to rows after that value is gone. The rows
// themselves must therefore live in the tables, not in what is returned here.
template<class Row> auto Rows() { return DataBasePlus::GetDicInt<Row>(); }
Picture Atlas(int id) { return TexturePackerHelper::GetSprite(id); }
// A text that is no number becomes id 0.
Picture Atlas(const std::string& id) { return Atlas(ParseNumber<int>(id).value_or(0)); }

/// Each hero as he is first recruited.
std::vector<const characterCSVData*> Heroes() {
    // Keyed by basetemplateid, which leaves one entry per hero and sorts the list by that id.
    std::map<uint32_t, const characterCSVData*> heroes;
    // The first row with a quality above 1 wins, because try_emplace doesn't replace an entry. If
    // a hero's rows have the qualities 1, 2 and 3 in this order, the second is taken.
    for (const characterCSVData& row : Rows<characterCSVData>())
        if (row.qualityId > 1) heroes.try_emplace(row.basetemplateid, &row);
    std::vector<const characterCSVData*> list;
    for (const auto& [id, row] : heroes) list.push_back(row);
    return list;
}

std::vector<Exhibit> HeroExhibits() {
    std::vector<Exhibit> all;
    for (const characterCSVData* row : Heroes())
        all.push_back({{{"picture_img", Atlas(row->res_photo)},
                        {"head_img", Atlas(row->res_head)},
                        {"frame_img", IconFeatures::GetSpriteHeroQualityByHeroId(row->Id)},
                        {"small_frame_img", IconFeatures::GetSpriteSmallFrameByHeroID(row->Id)},
                        {"camp_img", IconFeatures::GetSpriteHeroHaloByHeroId(row->Id)},
                        {"job_img", IconFeatures::GetSpriteHeroProfessionicon(row->Id)}},
                       IconFeatures::GetHeroName(row->Id),
                       static_cast<int>(row->res_animation),
                       IconFeatures::GetCardStarsByHeroID(row->Id)});
    return all;
}

/// What an enemy can do has names, but no pictures.
std::string SkillNames(const enemyarmyCSVData& enemy) {
    std::string names;
    const auto skills = Rows<skillconfigCSVData>();
    // An id without a row is skipped and leaves no stray separator: if just the second and fourth
    // skills are found, the result is their two names with one "・" between them.
    for (const uint32_t id : {enemy.battlestartskillId, enemy.normalskillId, enemy.highskillid, enemy.powerskillid})
        if (const skillconfigCSVData* row = skills.Find(id))
            names += (names.empty() ? "" : "・") + LanguageManage::GetLang(row->skillnamelangid);
    return names;
}

std::vector<Exhibit> EnemyExhibits() {
    std::vector<Exhibit> all;
    for (const enemyarmyCSVData& row : Rows<enemyarmyCSVData>())
        all.push_back({{{"picture_img", Atlas(row.res_photo)}, {"head_img", Atlas(row.res_head)}},
                       LanguageManage::GetLang(row.namelangid),
                       static_cast<int>(row.res_animation),
                       0,
                       SkillNames(row)});
    return all;
}

std::vector<Exhibit> GoodsExhibits() {
    std::vector<Exhibit> all;
    for (const itemCSVData& row : Rows<itemCSVData>())
        all.push_back({{{"picture_img", Atlas(row.res_icon_path)}, {"frame_img", Atlas(row.item_box)}},
                       IconFeatures::GetNameArticle(row.Id)});
    return all;
}

/// What each hero can do: first what all do at the start, then their attacks, and the strongest skills last.
std::vector<Exhibit> SkillExhibits() {
    std::vector<Exhibit> all;
    const auto skills = Rows<skillconfigCSVData>();
    // The outer loop goes over columns and the inner one over heroes, which groups the list by
    // sort of skill: for heroes A and B it runs A start, B start, A normal, B normal and so on. A
    // skill that two heroes share appears twice.
    for (const auto skill : {&characterCSVData::battlestartskillId, &characterCSVData::normalskillid,
                             &characterCSVData::highskillid, &characterCSVData::powerskillid})
        for (const characterCSVData* hero : Heroes())
            if (const skillconfigCSVData* row = skills.Find(hero->*skill))
                all.push_back(
                    {{{"picture_img", Atlas(row->skillicon)}}, LanguageManage::GetLang(row->skillnamelangid)});
    return all;
}

std::vector<Exhibit> StateExhibits() {
    std::vector<Exhibit> all;
    // The picture's name is derived from the row: an E_name of "burn" asks for "state_burn".
    for (const skill_buffCSVData& row : Rows<skill_buffCSVData>())
        all.push_back({{{"picture_img", ResourceManager::Hold<Sprite>("state_" + row.E_name)}},
                       LanguageManage::GetLang(row.namelangid)});
    return all;
}

std::vector<Exhibit> PlaceExhibits() {
    std::vector<Exhibit> all;
    // The three tables below name their columns differently but end up in one list, so a range set
    // on the component counts across all of them.
    const auto add = [&](const std::string& picture, const std::string& name) {
        all.push_back({{{"picture_img", ResourceManager::Hold<Sprite>(picture)}}, name});
    };
    for (const missions_normal_mapCSVData& row : Rows<missions_normal_mapCSVData>())
        add(row.background, LanguageManage::GetLang(row.namelangId));
    for (const img_bgCSVData& row : Rows<img_bgCSVData>()) add(row.E_name, row.C_name);
    for (const img_cgCSVData& row : Rows<img_cgCSVData>()) add(row.E_name, row.C_name);
    return all;
}

// Holds functions rather than finished lists, so the tables are read when an exhibition of that
// kind starts. A name that isn't here makes the lookup with at() throw.
const std::map<std::string, std::vector<Exhibit> (*)()> Kinds = {{"heroes", HeroExhibits},  {"enemies", EnemyExhibits},
                                                                 {"goods", GoodsExhibits},  {"skills", SkillExhibits},
                                                                 {"states", StateExhibits}, {"places", PlaceExhibits}};

/// Shows everything of a kind that the tables know: its object's first child, once for each. Pictures, a `name_txt`,
/// a `skills_txt` and a `figure_kavro` in it are filled as far as they are there, and a `star_cont` has as many stars
/// as the hero.
class Exhibition : public Component {
    SETTINGS(Exhibition, of, first, most)

    void OnStart() override {
        Scenode& pattern = Node().Child(0);
        const std::vector<Exhibit> all = Kinds.at(of)();
        // With 250 exhibits, a first of 200 and a most of 100, this shows numbers 200 to 249; a
        // first beyond the end shows none. The pattern is the source of the clones and can go only
        // after the loop.
        for (size_t i = first; i < std::min(all.size(), first + most); ++i) Fill(pattern.Clone(Ref(Node())), all[i]);
        pattern.Destroy();
    }

    // The star container already holds one star, so the loop there starts at 1: three stars need
    // two clones, and with 0 or 1 the single star stays.
    static void Fill(Scenode& cell, const Exhibit& exhibit) {
        cell.EachBelow([&](Scenode& node) {
            if (const auto found = exhibit.pictures.find(node.Name()); found != exhibit.pictures.end())
                node.Get<Image>()->SetPicture(found->second);
            else if (node.Name() == "name_txt")
                node.Get<Text>()->SetText(exhibit.name);
            else if (node.Name() == "skills_txt")
                node.Get<Text>()->SetText(exhibit.skills);
            else if (node.Name() == "figure_kavro")
                ShowFigure(node, exhibit.figure);
            else if (node.Name() == "star_cont")
                for (int i = 1; i < exhibit.stars; ++i) node.Child(0).Clone(Ref(node));
        });
    }
    static void ShowFigure(Scenode& place, int id) {
        const client_res_animCSVData& look = Rows<client_res_animCSVData>().At(id);
        // Cuts off the last underscore and what follows: "wolf_02_ui" becomes "wolf_02". A path
        // without an underscore stays whole, as rfind then returns npos.
        const std::string name = look.res_path.substr(0, look.res_path.rfind('_')); // of the template that shows it
        place.Get<SkeletonGraphic>()->SetFigure(ResourceManager::Hold<Skeleton>(name));
        // Multiplies the scale the template already has, and applies the table's x to all axes,
        // which keeps the proportions.
        place.SetLocalScale(place.LocalScale() * look.scale.x);
    }

    std::string of;
    size_t first = 0, most = 1000;
};
COMPONENT(Exhibition)
}
