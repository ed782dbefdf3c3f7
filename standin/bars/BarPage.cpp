/*
 * Serves a bar's own page: its description, its members and its book, and lets a user join, quit
 * or apply to be master. A user's standing in the bar decides what is allowed. An application is
 * only noted in the member's row here; the deadline barApplications decides on it later, which is
 * why the row keeps the time of asking.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/books/Books.h"
#include "standin/reading/ReadBook.h"
#include "standin/users/Users.h"

namespace standin {
STANDIN_ACTION(queryBarInfoV2) {
    constexpr int noSuchBar = 25045;
    // A barId takes precedence; without one the bar is sought through the book in objectId.
    const Row bar = call.has("barId") ? world.find("bars", call.number("barId"))
                                      : barOfBook(world, readBookId(call, "objectId"));
    if (!bar) refuse(noSuchBar, "书吧不存在");
    return {{"bar", barJson(call, bar)}};
}

STANDIN_ACTION(queryBarMemberV2) {
    // The comparison in ORDER BY is 0 for the master and 1 for the others, so the master leads and
    // the rest follow by the id of their membership.
    const Page page = call.pageByNumber(
        "SELECT barMembers.id, userId, status, gender FROM barMembers "
        "JOIN users ON users.id = userId WHERE barId = ? ORDER BY status != ?, barMembers.id",
        {call.row("bars", "barId").number("id"), Standing::Master}, {.key = "pageNo", .size = 50});
    return {{"barMembers", call.list(page.rows, [&](const Row& member) {
                 return QJsonObject{{"barMemberId", member.text("id")},
                                    {"memberStatus", member["status"]},
                                    {"gender", member["gender"]},
                                    {"userBaseInfo", userJson(world, member.number("userId"))}};
             })}};
}

// Its book in all editions.
STANDIN_ACTION(queryBarBook) {
    // A bar without a book has bookId 0. The test ?1 != 0 keeps it from matching each book whose
    // otherEdition is 0.
    const Rows books =
        world.rows("SELECT * FROM books WHERE ?1 != 0 AND ?1 IN (id, otherEdition) ORDER BY id",
                   {call.row("bars", "barId").number("bookId")});
    return {{"books", call.list(books, [&](const Row& book) {
                 return joined(bookJson(call, book),
                               {{"bookType", book.text("mediaType")}, {"productId", book.text("id")}});
             })}};
}

STANDIN_ACTION(barMember) {
    enum { Join = 1, Quit, Apply };
    const qint64 user = call.member(), bar = call.row("bars", "barId").number("id");
    const int standing = standingIn(world, bar, user);
    switch (call.numberIn("actionType", Join, Apply)) {
    case Join:
        if (standing != Standing::Stranger) refuse(Status::Forbidden, "你已经是这个吧的成员了");
        call.make("barMembers", {{"barId", bar}, {"userId", user}, {"status", Standing::Member}});
        break;
    case Quit:
        if (standing == Standing::Stranger) refuse(Status::Forbidden, "你还没有加入这个吧");
        if (standing == Standing::Master) refuse(Status::Forbidden, "吧主不能退出");
        // An applicant may quit too, and the application goes with the row.
        world.run("DELETE FROM barMembers WHERE barId = ? AND userId = ?", {bar, user});
        break;
    case Apply:
        if (standing == Standing::Stranger) refuse(Status::Forbidden, "请先加入这个吧");
        if (masterOf(world, bar)) refuse(Status::Forbidden, "这个吧已经有吧主了");
        // Applying again overwrites the reason and the time, so the wait starts anew. A bar may
        // gain a master in the meantime, so the check above is repeated when the application falls
        // due.
        world.run(
            "UPDATE barMembers SET status = ?, applyReason = ?, applied = ? WHERE barId = ? AND userId = ?",
            {Standing::Applicant, call.text("applyReason"), world.now(), bar, user});
    }
    return {};
}
}
