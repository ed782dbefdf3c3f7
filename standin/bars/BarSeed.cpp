/*
 * Fills the bars with their tags, members and masters. Names and texts come from bars.json, while
 * ids, ages and memberships are computed. Tags and the module go in before the bars that refer to
 * them, and each bar is inserted before its members. Memberships follow from fixed rules on the
 * ids of bar and person, so they are the same each time.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/People.h"

namespace standin {
namespace {
constexpr qint64 firstTag = 7001;

// The first bars, in which the posts stand, have nearly everybody; the others have a changing few.
bool isSeededMember(qint64 bar, qint64 person) {
    // The order of the tests matters: the exceptions for xu and zhou must come before the rule
    // that lets everybody into the first bars.
    if (person == People::xu) return false;
    if (person == People::zhou)
        return QList{Bars::threeKingdoms, Bars::waterMargin, Bars::luXun, Bars::dailyReading}.contains(bar);
    if (bar <= Bars::serials) return true;
    // The remainder is one of 0 to 10 and the limit runs from 3 to 9, so a bar whose id divides by
    // 7 takes about 3 people in 11, and one with remainder 6 about 9.
    return person != People::lin && (bar * 5 + person * 7) % 11 < 3 + bar % 7;
}

qint64 seededMasterOf(qint64 bar) {
    static const QMap<qint64, qint64> masters{{Bars::redChamber, People::shen},
                                              {Bars::threeKingdoms, People::chen},
                                              {Bars::luXun, People::chen},
                                              {Bars::mystery, People::gu},
                                              {Bars::dailyReading, People::shen}};
    // Other bars give 0, which is nobody's id, and so start without a master. A master named above
    // must also pass isSeededMember, or no row is written for them.
    return masters.value(bar);
}

void seedBarMembers(World& world, qint64 bar, double age) {
    // Members join two days apart in the order of their ids: in a bar 700 days old, the person
    // three ids after lin joined 694 days ago.
    for (const qint64 person : People::all)
        if (isSeededMember(bar, person))
            world.insert("barMembers",
                         {{"barId", bar},
                          {"userId", person},
                          {"status", person == seededMasterOf(bar) ? Standing::Master : Standing::Member},
                          {"created", world.daysAgo(age - 2 * double(person - People::lin))}});
}

void seedBar(World& world, qint64 id, const QJsonObject& bar) {
    // Each bar is five days younger than the one before: the first is 700 days old, the fifth 680.
    const double age = 700 - 5 * double(id - Bars::redChamber);
    // A bar named after its book needs no "book" in the JSON, as the name stands in for it. Of
    // several editions with that title the lowest id is taken.
    world.insert("bars", {{"id", id},
                          {"name", bar["name"].toString()},
                          {"brief", bar["brief"].toString()},
                          {"picture", pictureAddress(int(id - Bars::redChamber), {600, 600})},
                          {"bookId", world.number("SELECT min(id) FROM books WHERE title = ?",
                                                  {bar["book"].toString(bar["name"].toString())})},
                          {"runsActivity", bar["activity"].toBool()},
                          {"created", world.daysAgo(age)}});
    // The tag's id comes from the table, so an unknown tag adds no row and no error. The values
    // rely on tagId standing before barId in barTags.
    world.run("INSERT INTO barTags SELECT id, ? FROM tags WHERE name = ?", {id, bar["tag"].toString()});
    world.insert("barModuleBars", {{"moduleId", Bars::popularModule}, {"barId", id}});
    seedBarMembers(world, id, age);
}
}

STANDIN_SEED(bars, users, books) {
    const QJsonObject seed = topicJson("bars/bars.json").toObject();
    qint64 id = firstTag;
    for (const QJsonValue& name : seed["tags"].toArray())
        world.insert("tags", {{"id", id++}, {"name", name.toString()}, {"isRecommended", true}});
    world.insert("barModules", {{"id", Bars::popularModule}, {"name", "热门书吧"}, {"templateNo", 2}});
    // Ids are given by position, so the bars in the JSON must keep the order of the constants in
    // Bars; moving one would give it another's master and members.
    id = Bars::redChamber;
    for (const QJsonValue& bar : seed["bars"].toArray())
        seedBar(world, id++, bar.toObject());
}
}
