// Players of different skill for play scripts. They fight using only the stick and buttons, as a person would.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcPlay.h"
#include "game/units/player/Hands.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

struct BrawlStyle {
    std::string_view Name;
    float ShortestPause, LongestPause;  // s between two clicks
    bool StepsBack = false;             // from blows he sees coming
};
constexpr BrawlStyle Styles[] = {
    {"random", 0.1f, 1}, {"slow", 0.6f, 0.6f}, {"steady", 0.35f, 0.35f}, {"good", 0.3f, 0.3f, true}};

/// Totals of all fights in one style.
struct BrawlRecord {
    int Fights = 0, Lost = 0;
    int HealthLeft = 0;  // sum
    float Seconds = 0;   // sum
    float Distance = 0;  // m to the nearest enemy on his feet, summed over frames
    int Frames = 0;      // with such an enemy within 2 m
    int GuardsUp = 0;    // frames in which that enemy was in battle
    int Blows = 0;       // taken by the hero
    int Clicks = 0, Hits = 0;
};
BrawlRecord s_records[std::size(Styles)];

/// One fight: watches the enemies each frame and presses the controls.
class Brawler {
public:
    Brawler(const BrawlStyle& style, IUnit& hero, INpcProvider& npcs, BrawlRecord& record)
        : _style(style), _hero(hero), _npcs(npcs), _record(record) {}

    bool IsOver() {
        _enemies.clear();
        for (const NpcController* npc : _npcs.ActiveEnemy().Items()) {
            IUnit* enemy = npc->Unit();
            if (Known::HasAttribute(enemy, Known::Dying) || enemy->State()->IsDead()) continue;
            if (DistanceTo(*enemy) < Farthest) _enemies.push_back(enemy);
        }
        return _enemies.empty() || IsBeaten();
    }
    bool IsBeaten() const { return _hero.State()->IsDead() || Known::HasAttribute(&_hero, Known::Dying); }

    void Act() {
        IUnit& nearest = **std::min_element(_enemies.begin(), _enemies.end(), [this](const IUnit* a, const IUnit* b) {
            return DistanceTo(*a) < DistanceTo(*b);
        });
        const Vector2 retreat = _style.StepsBack ? _dodge.Next(_hero.Body()->Position(), _enemies) : Vector2{0};
        const float distance = DistanceTo(nearest);
        Vector2 way = retreat;
        if (retreat == Vector2{0} && distance > Reach) way = WayTo(nearest);
        _hands.Push(way);
        const bool isFree = retreat == Vector2{0} && distance < Reach;
        if (isFree && Clock::Time() >= _nextClick) {
            ++_record.Clicks;
            _release = Clock::Time() + 0.05f;
            _nextClick = Clock::Time() + Random::Range(_style.ShortestPause, _style.LongestPause);
        }
        _hands.Hold("Attack", Clock::Time() < _release);
        Measure(nearest, distance);
    }
    void SendHome() const {  // including enemies who followed from elsewhere
        std::vector<IUnit*> enemies;
        for (const NpcController* npc : _npcs.ActiveEnemy().Items()) enemies.push_back(npc->Unit());
        for (IUnit* enemy : enemies) UnitUtils::Kill(enemy);
    }
    void LetGo() {
        _hands.Push(Vector2{0});
        _hands.Hold("Attack", false);
    }

private:
    static constexpr float Farthest = 25, Reach = 3;  // m

    Vector2 WayTo(const IUnit& unit) const { return OnGround(unit.Body()->Position() - _hero.Body()->Position()); }
    float DistanceTo(const IUnit& unit) const { return Length(WayTo(unit)); }

    void Measure(const IUnit& nearest, float distance) {
        const int health = _hero.State()->Health().Value();
        _record.Blows += health < _health;
        _health = health;
        int foesHealth = 0;
        for (const NpcController* npc : _npcs.ActiveEnemy().Items())
            foesHealth += npc->Unit()->State()->Health().Value();
        _record.Hits += foesHealth < _foesHealth;
        _foesHealth = foesHealth;
        if (distance > 2 || Known::HasAttribute(&nearest, Known::Laying)) return;
        ++_record.Frames;
        _record.Distance += distance;
        _record.GuardsUp += Known::HasAttribute(&nearest, Known::InBattle);
    }

    const BrawlStyle& _style;
    IUnit& _hero;
    INpcProvider& _npcs;
    BrawlRecord& _record;
    std::vector<IUnit*> _enemies;
    Hands _hands;
    Dodge _dodge;
    float _nextClick = 0, _release = 0;  // game time, s
    int _health = 0, _foesHealth = 0;
};

std::size_t StyleOf(std::string_view name) {
    for (std::size_t i = 0; i < std::size(Styles); ++i) {
        if (Styles[i].Name == name) return i;
    }
    throw ArgumentError("Nobody fights like \"" + std::string(name) + "\"");
}

/// Fights a number of thugs, several times in a row, each time on the same spot and with full health.
Task<> Brawl(ScriptArguments arguments) {
    constexpr float Longest = 90;  // s
    const std::size_t style = StyleOf(arguments.Text(0));
    const int thugs = static_cast<int>(arguments.Number(1, 1)), fights = static_cast<int>(arguments.Number(2, 1));
    IObjectResolver* game = &Query::Game();
    const Ref<IUnit> hero = game->Resolve<IUnitFactory>()->Player();
    const Vector3 place = hero->Body()->Position();
    BrawlRecord& record = s_records[style];
    for (int i = 0; i < fights; ++i) {
        hero->State()->SetHealth(hero->State()->HealthLimit().Value());
        NpcPlay::Bring("Thug", thugs, 8);
        co_await Seconds{0.5f};
        Brawler brawler(Styles[style], *hero, *game->Resolve<INpcProvider>(), record);
        const float start = Clock::Time();
        while (!brawler.IsOver() && Clock::Time() < start + Longest) {
            brawler.Act();
            co_await EndOfFrame{};
        }
        brawler.LetGo();
        ++record.Fights;
        record.Lost += brawler.IsBeaten();
        record.HealthLeft += std::max(hero->State()->Health().Value(), 0);
        record.Seconds += Clock::Time() - start;
        brawler.SendHome();
        const bool isRevived = brawler.IsBeaten();
        while (brawler.IsBeaten()) co_await EndOfFrame{};
        co_await Seconds{isRevived ? 8.0f : 2.0f};  // the game moves him to a starting point and shows it
        UnitUtils::TeleportTo(hero.Get(), place, {1, 0, 0, 0});
        brawler.SendHome();
        co_await Seconds{3};
    }
}
const ScriptStep s_brawl{"brawl", "random|slow|steady|good [THUGS] [FIGHTS]",
                         "the hero fights that many thugs in that style, FIGHTS times in a row", &Brawl};

/// Averages over all fights of one style.
struct BrawlsAnswer {
    DESCRIBED(BrawlsAnswer)
    int fights = 0, lost = 0;
    std::string loses;  // Never, Sometimes or Mostly
    float health = 0;   // left at the end
    float seconds = 0;
    float blows = 0;     // taken by the hero
    float hits = 0;      // per click
    float distance = 0;  // m to the nearest enemy on his feet
    float guard = 0;     // share of the time with this enemy in battle
};
DESCRIBE(BrawlsAnswer, fights, lost, loses, health, seconds, blows, hits, distance, guard)

/// For one style: print "brawls good", or until "brawls.loses good" Never 0.
BrawlsAnswer DescribeBrawls(IObjectResolver&, std::string_view style) {
    const BrawlRecord& record = s_records[StyleOf(style)];
    const auto mean = [](float sum, int count) { return count == 0 ? 0 : sum / static_cast<float>(count); };
    const char* often = record.Lost == 0 ? "Never" : record.Lost * 4 <= record.Fights * 3 ? "Sometimes" : "Mostly";
    return {.fights = record.Fights,
            .lost = record.Lost,
            .loses = often,
            .health = mean(static_cast<float>(record.HealthLeft), record.Fights),
            .seconds = mean(record.Seconds, record.Fights),
            .blows = mean(static_cast<float>(record.Blows), record.Fights),
            .hits = mean(static_cast<float>(record.Hits), record.Clicks),
            .distance = mean(record.Distance, record.Frames),
            .guard = mean(static_cast<float>(record.GuardsUp), record.Frames)};
}
const Query s_brawls{"brawls", "how the fights in that style went", &DescribeBrawls};

}  // namespace
}  // namespace game
