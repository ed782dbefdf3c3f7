/*
 * Moves what a guest has gathered over to an account. Both actions find the guest by the old
 * token; getNeedMergeAccount tells whether there is anything to move, and mergeAuthority moves it,
 * going through the registered possession tables. Their names go straight into the SQL, and each
 * needs a userId column.
 */
#include "standin/core/Registry.h"
#include "standin/users/Sessions.h"

namespace standin {
namespace {
bool isGuestWithPossessions(World& world, qint64 user) {
    if (!isGuest(world, user)) return false;
    return std::ranges::any_of(Registry::shared().possessions, [&](const QString& table) {
        return world.has("SELECT 1 FROM " + table + " WHERE userId = ?", {user});
    });
}

// Its being wrong says nothing about the caller's own token.
qint64 earlierUser(Call& call) {
    const QString token = call.text("oldToken");
    try {
        return ownerOfToken(call.world, token);
    } catch (const Refusal&) {
        refuse(Status::Forbidden, "原来的登录已失效");
    }
}
}

STANDIN_ACTION(getNeedMergeAccount) {
    call.member();
    return {{"needMerger", int(isGuestWithPossessions(world, earlierUser(call)))}};
}

// What the account has already stays as it is.
STANDIN_ACTION(mergeAuthority) {
    const qint64 account = call.user(), guest = earlierUser(call);
    if (!isGuest(world, guest)) refuse(Status::Forbidden, "只能合并游客的内容");
    // Without this the loop would leave the rows with their owner and then delete them all.
    if (guest == account) return {};
    // Read before the loop changes any owners. Milliseconds become seconds, so a loan of 7 days
    // has a duration of 604800.
    const Rows loans = world.rows(
        "SELECT bookId AS productId, created / 1000 AS created, (deadline - created) / 1000 AS duration "
        "FROM loans WHERE userId = ? AND NOT isReturned",
        {guest});
    for (const QString& table : Registry::shared().possessions) {
        // Where the account has a row with the same key, such as a serial both have hidden, the
        // guest's row is skipped and stays behind for the DELETE. The order of the two matters.
        world.run("UPDATE OR IGNORE " + table + " SET userId = ? WHERE userId = ?", {account, guest});
        world.run("DELETE FROM " + table + " WHERE userId = ?", {guest});
    }
    return {{"continuousLendUserEbookList", call.list(loans)}};
}
}
