/*
 * Holds one table for blocks and one for layers, and finds the row that fits a record. Small
 * builders fix the type of a row and the way it is shown, and Crash brings effects with different
 * parameters to the one signature that a block's row stores. Both tables are built at the first
 * request and stay unchanged, so references to their rows remain valid. The scores are copied at
 * that moment, which means that ZadiVarerConstant has to be filled before the first lookup.
 */
#include "puzzle/views/BlockKinds.h"

#include <algorithm>

#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockSound.h"

namespace {

// Fits an effect into its row, whatever it wants to know of the block.
template <auto effect>
void Crash(Vec3 position, const BlockInfo& info, Point cell) {
  // The choice falls while compiling, and the first form that fits wins: the position alone, then
  // with the record, the colour or the life, and last the cell before the position. An effect that
  // fits none of them does not compile. Default arguments do not count through a function pointer,
  // so an effect that has further parameters needs a small function of its own, like those below.
  if constexpr (std::is_invocable_v<decltype(effect), Vec3>)
    effect(position);
  else if constexpr (std::is_invocable_v<decltype(effect), Vec3, const BlockInfo&>)
    effect(position, info);
  else if constexpr (std::is_invocable_v<decltype(effect), Vec3, BlockColor>)
    effect(position, static_cast<BlockColor>(info.blockColor));
  else if constexpr (std::is_invocable_v<decltype(effect), Vec3, int>)
    effect(position, info.blockLife);
  else
    effect(cell, position);
}
// The same for kinds that show it with their last hit only.
template <auto effect>
void LastCrash(Vec3 position, const BlockInfo& info, Point cell) {
  // Expects the life as it is after the hit: 1 left shows nothing, 0 shows the effect.
  if (info.blockLife <= 0) Crash<effect>(position, info, cell);
}
// Serves the rows COL, ROW and COLROW. The detail goes along as the BlockItem, so that the effect
// can tell them apart.
void Rocket(Vec3 position, const BlockInfo& info, Point) {
  BlockAnimation::RocketCrash(position, static_cast<BlockItem>(info.detailType), false);
}
void Bomb(Vec3 position, const BlockInfo&, Point) { BlockAnimation::BombCrash(position, BlockItem::BOMB); }
void Brooch(Vec3 position, const BlockInfo&, Point) { BlockAnimation::BroochCrash(position, true); }
void Lamp(Vec3 position, const BlockInfo&, Point) {
  BlockSound::Play(BlockBlocker::LAMP, 0);
  BlockAnimation::ComposesCrash(position);
}

constexpr KindView plain;
constexpr KindView covered{"", KindView::Sprite::InEditor};
// Keeps the default Sprite::Always, so the template and the block's own sprite show together,
// while Alone switches the sprite off.
constexpr KindView Above(std::string_view name) { return {name}; }
constexpr KindView Alone(std::string_view name) { return {name, KindView::Sprite::Never}; }

// Makes the rows of one type. The type is fixed here because a detail's number has a meaning only
// together with it. A row that ends after its view gets no effect, so whoever calls crash has to
// test it for null first. Names are kept as views, not copied: literals outlive the table, a
// string put together at run time might not.
template <BlockType type>
struct Of {
  template <class Detail>
  BlockKind operator()(Detail detail, std::string_view picture, std::string_view goalPicture,
                       std::vector<std::string_view> sounds, int points, KindView view,
                       CrashEffect crash = nullptr) const {
    return {type, static_cast<int>(detail), picture, goalPicture, std::move(sounds), points, view, crash};
  }
};
constexpr Of<BlockType::ITEM> Item;
constexpr Of<BlockType::SINKER> Sinker;
constexpr Of<BlockType::BLOCKER> Blocker;

template <class Kind>
const Kind& RowOr(const std::vector<Kind>& table, auto matches) {
  // Stands in for a kind without a row: no template, no sounds, 0 points and a null effect.
  // Callers thus get a valid reference in either case. Of two rows that match, the upper one is
  // taken.
  static const Kind none;
  const auto found = std::ranges::find_if(table, matches);
  return found == table.end() ? none : *found;
}

}  // namespace

const std::vector<BlockKind>& AllBlockKinds() {
  using namespace BlockAnimation;
  using enum BlockBlocker;
  // A copy made once; a score changed later does not reach the table.
  static const ZadiVarerConstant::Score score = ZadiVarerConstant::Instance().score;
  // A picture may follow the record while the goal picture is fixed: a CARROT with life 2 shows
  // carrot_2, its goal carrot. The NEIGHBOR rows belong to the covered cells of larger pieces.
  // They have no sound, no points and no effect, so a piece counts once, through the cell that
  // shows it. A new row needs a type and detail that no row above has, or it is never found.
  static const std::vector<BlockKind> table{
      {BlockType::NORMAL,
       0,
       "{BLOCK}",
       "{BLOCK}",
       {"block", "block2", "block3", "block_many"},
       10,
       plain,
       Crash<NormalCrash>},
      {BlockType::WATER, 0, "potion_w", "potion_w", {"water"}, 500, Alone("WaterIdle"), Crash<WaterCrash>},
      {BlockType::EMPTYWATER, 0, "potion_e", "potion_m", {"emptywater"}, 500, Alone("WaterIdle"), Crash<WaterCrash>},

      Item(BlockItem::COL, "linebreaker_col", "linebreaker_col", {"firerocket", "booster_barrel"}, score.col,
           Alone("FireRocketIdle"), Rocket),
      Item(BlockItem::ROW, "linebreaker_row ", "linebreaker_row ", {"firerocket", "booster_carrotCar"}, score.row,
           Alone("FireRocketIdle"), Rocket),
      Item(BlockItem::BOMB, "bomb", "bomb", {"bomb"}, score.bomb, Alone("BombIdle"), Bomb),
      Item(BlockItem::POP, "windmill_{C}", "windmill_{C}", {"crystal"}, score.pop, Alone("CubeIdle")),
      Item(BlockItem::COLROW, "", "", {"firerocket"}, score.colrow, plain, Rocket),
      Item(BlockItem::BIGCOLROW, "", "", {"bigfirerocket"}, score.bigcolrow, plain, Crash<BombRocketCrash>),
      Item(BlockItem::BIGBOMB, "", "", {"firerocket", "bomb"}, score.bigbomb, plain, Crash<BombxBombCrash>),
      Item(BlockItem::EXTENDCOLROW, "windmill_{C}", "windmill", {""}, score.extendcolrow, Alone("")),
      Item(BlockItem::EXTENDBOMB, "windmill_{C}", "windmill", {""}, score.extendbomb, Alone("")),
      Item(BlockItem::BIGPOP, "", "", {"super_crystal"}, score.bigpop, plain),

      Sinker(BlockSinker::SMALLSINKER, "sinker_babylumi", "sinker_babylumi_m", {"mission_baby"}, score.smallSinker,
             Alone("SmallLumi")),
      Sinker(BlockSinker::BIGSINKER, "sinker_giantlumi", "sinker_giantlumi_m", {"mission_lumi"}, score.bigSinker,
             Alone("BigLumi")),
      Sinker(BlockSinker::BIGSINKERNEIGHBOR, "whiteBox", "", {}, 0, covered),

      Blocker(HYARANGEA, "blocker_around_hydrangea_w", "blocker_around_hydrangea_w", {"balloon"}, score.hyarangea,
              plain, Crash<HyarangeaCrash>),
      Blocker(COLORHYARANGEA, "blocker_around_hydrangea_{M}", "blocker_around_hydrangea_{M}", {"balloon"},
              score.colorhyarangea, plain, Crash<HyarangeaCrash>),
      Blocker(BRICK, "blocker_around_fixed_0", "blocker_around_fixed_0", {"brick"}, score.brick, Above("Vines"),
              Crash<BrickCrash>),
      Blocker(COLORBRICK, "blocker_around_fixed_{M}", "blocker_around_fixed_{M}", {"brick"}, score.colorbrick,
              Above("Vines"), Crash<BrickCrash>),
      Blocker(METALBRICK, "blocker_around_fixed_metal", "blocker_around_fixed_metal", {"MetalBrick"}, score.metalbrick,
              plain, Crash<BrickCrash>),
      Blocker(BEE, "blocker_special_bee", "blocker_special_bee", {""}, score.bee, Alone("Bee")),
      Blocker(CLOUD, "blocker_around_cloud", "blocker_around_cloud", {"cloud_create", "cloud_destroy"}, score.cloud,
              plain, Crash<CloudCrash>),
      Blocker(BROOCH, "brooch_{L}", "brooch_m", {""}, 0, Above("Brooch"), Brooch),
      Blocker(CHAMELEON, "{BLOCK}", "{BLOCK}", {""}, 0, Above("Chameleon"), Crash<NormalCrash>),
      Blocker(RAFFLESIA, "blocker_around_rafflesia_{L}", "blocker_around_rafflesia_0",
              {"se_blockwrong1", "se_blockwrong1"}, score.rafflesia, Alone("Rafflesia"), LastCrash<RafflesiaCrash>),
      Blocker(ACORN, "blocker_around_fixed_acorntree", "blocker_around_fixed_acorn_m", {"penguin_jump", "houseCrash"},
              score.acorn, Alone("Acorn")),
      Blocker(ACORNNEIGHBOR, "whiteBox", "", {}, 0, covered),
      Blocker(BALLOON, "blocker_around_collect_box_1", "blocker_around_collect_balloon", {"cha_textin"}, score.balloon,
              Alone("Balloon")),
      Blocker(JAM, "blocker_around_jam_{C}_{L}", "blocker_around_jam_{C}_{L}", {"fullmoon_sfx1", "jam2"}, score.jam,
              plain, Crash<JamCrash>),
      Blocker(APPLE, "blocker_around_apple_{L}", "blocker_around_apple_0", {"apple"}, score.apple, plain,
              Crash<AppleCrash>),
      Blocker(STRAWBERRYCLOSE, "strawberry_close", "", {"acorn"}, score.strawberryclose, Alone("Strawberry")),
      Blocker(STRAWBERRYOPEN, "strawberry_open", "strawberry_m", {"bomb_ticking"}, score.strawberryopen,
              Alone("Strawberry"), Crash<StrawberryCrash>),
      Blocker(FLYTRAP, "blocker_around_flytrap_{L}", "blocker_around_flytrap_0", {"lamp", "lamp"}, score.flytrap,
              Alone("Flytrap"), LastCrash<FlytrapCrash>),
      Blocker(COLORPOTION, "silvercup_tray", "colorsilvercup_{M}", {""}, score.colorpotion, Alone("ColorSilvercup")),
      Blocker(COLORPOTIONNEIGHBOR, "whiteBox", "", {}, 0, covered),
      Blocker(CARROT, "carrot_{L}", "carrot", {"penguin_jump"}, score.carrot, plain, Crash<CarrotCrash>),
      Blocker(CARROTEMPTY, "carrot_empty_{L}", "", {"grapefruits"}, score.carrotempty, plain, Crash<CarrotCrash>),
      Blocker(HIVE, "blocker_special_hive_{L}", "blocker_special_hive_m", {"hive"}, score.hive, Alone("Hive"),
              LastCrash<HiveCrash>),
      Blocker(HIVENEIGHBOR, "whiteBox", "", {}, 0, covered),
      Blocker(MUSHROOM, "blocker_around_mushroom_box", "blocker_around_mushroom_{M}", {"butterflyCookie1", "acorn"},
              score.mushroom, Alone("Mushroom")),
      Blocker(MUSHROOMNEIGHBOR, "whiteBox", "", {}, 0, covered),
      Blocker(HONEYJAR, "honeyjar_{L}", "honeyjar_0", {"destroy_honeybread", "jar_break"}, score.honeyjar,
              Alone("Honeyjar"), Crash<HoneyjarCrash>),
      Blocker(HARP, "harp_{L}", "harp_0", {"harp"}, 0, plain, Crash<StoneCrash>),
      Blocker(COLORPOT, "magicpot_{C}", "magicpot_{C}", {"clink"}, 0, plain, Crash<TreasureChestCrash>),
      Blocker(CRYSTAL, "crystal_{L}", "crystal_m", {"clink"}, 0, plain,
              [](Vec3 position, const BlockInfo& info, Point) {
                // With life 1 left the ball lights up, with 0 it breaks. The lambda must not
                // capture anything, since only then does it turn into the plain function pointer
                // that a row holds.
                info.blockLife > 0 ? CrystalBallOn(position) : CrystalBallCrash(position);
              }),
      Blocker(LAMP, "lamp_{L}", "lamp_0", {"clink"}, 0, plain, Lamp),
      Blocker(BUTTERFLY, "butterfly_0", "butterfly_m", {"starchest_shake"}, 0, Alone("ButterflyChest")),
      Blocker(BUBBLEMAKER, "bubbleMaker_open", "", {"bubblemaker"}, 0, Alone("BubbleMaker")),
      Blocker(BATH, "blocker_bath", "blocker_bath", {"bubble_sfx2"}, 0, plain, Crash<BathCrash>),
      Blocker(MARVANE, "Marvane_lumi_1", "Marvane_lumi_1", {"se_blockwrong2", "acorn"}, score.marvane,
              Alone("Marvane")),
      Blocker(TEDDYBEAR, "blocker_teddy", "blocker_teddy", {"champagne1"}, 0, Alone("TeddyBearIdle"),
              Crash<TeddyBearCrash>),
  };
  return table;
}

const std::vector<LayerKind>& AllLayerKinds() {
  using namespace BlockAnimation;
  static const ZadiVarerConstant::Score score = ZadiVarerConstant::Instance().score;
  // These effects take just the position and need no Crash around them. Rows that end after their
  // sounds give 0 points and have no effect.
  static const std::vector<LayerKind> table{
      {LayerType::BUBBLE, "bubble", "bubble_m", {"bubble_sfx2"}, score.bubble, BubbleCrash},
      {LayerType::CAGE, "cage_{L}", "cage_0", {"cage"}, score.cage, CageCrash},
      {LayerType::CAGEAROUND, "cagearound", "cagearound", {"cage"}, score.cagearound, CageCrash},
      {LayerType::LOCK, "trap02", "", {""}},
      {LayerType::UNLOCK, "trap01", "", {""}},
      {LayerType::DUSTMAN, "dustman", "", {""}},
  };
  return table;
}

const BlockKind& KindOf(int blockType, int detailType) {
  return RowOr(AllBlockKinds(), [&](const BlockKind& kind) {
    // For the other types the detail is ignored: a NORMAL block with detail 3 still finds the
    // first row. An ITEM, SINKER or BLOCKER must match in both, and with an unlisted detail it
    // gets the empty row.
    const bool hasDetails =
        kind.type == BlockType::ITEM || kind.type == BlockType::SINKER || kind.type == BlockType::BLOCKER;
    return blockType == kind.type && (!hasDetails || kind.detail == detailType);
  });
}

const LayerKind& KindOf(const LayerInfo& info) {
  return RowOr(AllLayerKinds(), [&](const LayerKind& kind) { return info.layerType == kind.type; });
}

const std::string& ColorName(int color) {
  static const std::vector<std::string> names{"any", "blue", "red", "pink", "yellow", "green", "orange"};
  // Takes 0 to 6 and throws std::out_of_range for anything else; a negative number becomes a huge
  // index and throws too. The numbers are those of the records, one more than the index of a
  // weight: rate[1] is the weight of colour 2, "red".
  return names.at(static_cast<std::size_t>(color));
}
