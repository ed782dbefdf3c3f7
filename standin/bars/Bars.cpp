/*
 * Declares the tables of bars, their members, tags and modules, and answers what other code asks
 * about a bar. A user's tie to a bar is one row of barMembers whose status is a value of Standing,
 * and both the standing of a user and the master of a bar are read from there. The JSON of a bar
 * is put together from its row, from counts made at the time of asking and from these two lookups.
 */
#include "standin/bars/Bars.h"

#include "standin/Topic.h"
#include "standin/users/Users.h"

namespace standin {
STANDIN_TABLE(bars, "id INTEGER PRIMARY KEY, name TEXT UNIQUE, brief TEXT, picture TEXT, "
                    "bookId INTEGER DEFAULT 0, runsActivity INTEGER DEFAULT 0, created INTEGER")
STANDIN_TABLE(barMembers, "id INTEGER PRIMARY KEY, barId INTEGER, userId INTEGER, status INTEGER, "
                          "applyReason TEXT, applied INTEGER DEFAULT 0, created INTEGER, "
                          "UNIQUE (barId, userId)")
STANDIN_TABLE(tags, "id INTEGER PRIMARY KEY, name TEXT UNIQUE, isRecommended INTEGER DEFAULT 0, "
                    "created INTEGER")
STANDIN_TABLE(barTags, "tagId INTEGER, barId INTEGER, PRIMARY KEY (tagId, barId)")
STANDIN_TABLE(barModules, "id INTEGER PRIMARY KEY, name TEXT, templateNo INTEGER")
STANDIN_TABLE(barModuleBars, "moduleId INTEGER, barId INTEGER, PRIMARY KEY (moduleId, barId)")

int standingIn(World& world, qint64 bar, qint64 user) {
    // No row gives 0, which is no value of Standing, so Stranger is never looked up but follows
    // from the missing row.
    const qint64 status =
        world.number("SELECT status FROM barMembers WHERE barId = ? AND userId = ?", {bar, user});
    return status ? int(status) : Standing::Stranger;
}

qint64 masterOf(World& world, qint64 bar) {
    return world.number("SELECT userId FROM barMembers WHERE barId = ? AND status = ?",
                        {bar, Standing::Master});
}

Row barOfBook(World& world, qint64 book) {
    // Bars without a book have bookId 0, and so has otherEdition in a book with a single edition.
    // Without the first condition such a book would find a bar that belongs to no book.
    return world.row("SELECT * FROM bars WHERE bookId != 0 AND "
                     "bookId IN (?1, (SELECT otherEdition FROM books WHERE id = ?1))",
                     {book});
}

QJsonObject barJson(Call& call, const Row& bar) {
    World& world = call.world;
    const qint64 id = bar.number("id");
    // A bar with a book is of type 1 and one without is of type 2; "hasBook" tells the same as
    // text.
    QJsonObject json{
        {"barId", bar.text("id")},
        {"barName", bar["name"]},
        {"barDesc", bar["brief"]},
        {"barImgUrl", bar["picture"]},
        {"barType", bar.flag("bookId") ? 1 : 2},
        {"barStatus", 1},
        {"hasBook", bar.flag("bookId") ? "1" : "0"},
        {"isActivity", bar["runsActivity"]},
        {"memberNum", world.number("SELECT count(*) FROM barMembers WHERE barId = ?", {id})},
        {"articleNum", world.number("SELECT count(*) FROM posts WHERE barId = ?", {id})},
        {"memberStatus", QString::number(standingIn(world, id, call.viewer()))},
        {"createDate", bar["created"]},
        {"lastModifiedDate", bar["created"]},
    };
    // A bar without a master has no "userBaseInfo" at all, rather than an empty one.
    if (const qint64 master = masterOf(world, id)) json["userBaseInfo"] = userJson(world, master);
    return json;
}
}
