/*
 * Settles the applications to become a bar's master once they have waited long enough. Each due
 * applicant is either made master or put back among the members, and is told by a custom message.
 * Both outcomes change the status, so an application is not picked up a second time.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/core/Deadlines.h"
#include "standin/messaging/Custom.h"

namespace standin {
namespace {
constexpr double minutesForReview = 10;

void accept(World& world, const Row& applicant, const Row& bar) {
    const qint64 user = applicant.number("userId");
    world.update("barMembers", applicant.number("id"), {{"status", Standing::Master}});
    // Taking the maximum keeps a higher level that the user already has.
    world.run("UPDATE users SET barOwnerLevel = max(barOwnerLevel, 1) WHERE id = ?", {user});
    sendCustom(world, user, "bar_host_pass",
               {{"content", "恭喜！你的申请已经通过，从现在起你就是吧主了。"},
                {"bar", QJsonObject{{"barId", bar["id"]},
                                    {"title", bar.text("name") + "吧"},
                                    {"barDesc", bar["brief"]},
                                    {"barImgUrl", bar["picture"]}}}});
}

void decline(World& world, const Row& applicant, const Row& bar) {
    // A declined applicant stays in the bar as a member.
    world.update("barMembers", applicant.number("id"), {{"status", Standing::Member}});
    sendCustom(world, applicant.number("userId"), "bar_host_refuse",
               {{"barId", bar["id"]}, {"content", bar.text("name") + "吧已经有了吧主，你的申请没有通过。"}});
}
}

// A bar without a master gets the first who asked.
STANDIN_DEADLINE(barApplications) {
    for (const Row& applicant :
         world.rows("SELECT * FROM barMembers WHERE status = ? AND applied <= ? ORDER BY applied, id",
                    {Standing::Applicant, world.minutesAgo(minutesForReview)})) {
        const Row bar = world.get("bars", applicant.number("barId"));
        // The master is looked up anew for each applicant, because an earlier turn of this loop
        // may have appointed one. If two who asked at 10:00 and 10:03 are both due, the first is
        // accepted and the second declined.
        masterOf(world, bar.number("id")) ? decline(world, applicant, bar) : accept(world, applicant, bar);
    }
}
}
