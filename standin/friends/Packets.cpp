#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/users/Users.h"

// Gift packets. Whoever knows a packet's id may open it. A book stays the giver's until somebody claims it.
namespace standin {
STANDIN_TABLE(packets, "id INTEGER PRIMARY KEY, userId INTEGER, advice TEXT, created INTEGER")
STANDIN_TABLE(packetBooks, "id INTEGER PRIMARY KEY, packetId INTEGER, bookId INTEGER, "
                           "receiverId INTEGER DEFAULT 0, claimed INTEGER DEFAULT 0")

// 7001: han's, of which lin has taken her gift. 7002: lin's, from which two others have taken a book each.
STANDIN_SEED(packets, books, users, wallet) {
    const auto pack = [&](qint64 id, qint64 giver, const char* advice, double days,
                          const QList<std::pair<const char*, qint64>>& books) {
        world.insert("packets",
                     {{"id", id}, {"userId", giver}, {"advice", advice}, {"created", world.daysAgo(days)}});
        for (const auto& [title, receiver] : books)
            world.insert("packetBooks", {{"packetId", id},
                                         {"bookId", bookTitled(world, title)},
                                         {"receiverId", receiver},
                                         {"claimed", receiver ? world.daysAgo(days - 0.1) : 0}});
    };
    pack(7001, People::han, "路上读过的几本，分给你们", 6,
         {{"瓦尔登湖", People::lin}, {"徐霞客游记", 0}, {"金银岛", 0}, {"白鲸", 0}});
    pack(7002, People::lin, "好书要和好朋友一起读", 20,
         {{"人间词话", People::ye}, {"纳兰词", People::shen}, {"背影", 0}});
    world.run("UPDATE experienceRecords SET reason = '赠书', packetId = 7002 WHERE id = (SELECT id FROM "
              "experienceRecords WHERE userId = ? ORDER BY abs(created - ?) LIMIT 1)",
              {People::lin, world.daysAgo(20)});
}

namespace {
constexpr int mostBooksInAPacket = 100;
enum ClaimState { Available, Taken, Received };

bool mayGiveAway(World& world, qint64 user, qint64 book) {
    const int relation = relationTo(world, user, book);
    return relation != Relation::None && relation < Relation::Gift;
}

Row packetOf(Call& call) {
    call.user();
    const Row packet = call.world.find("packets", call.number("mediaPacketId"));
    if (!packet) refuse(Status::Gone, "这份赠书不存在");
    return packet;
}

Rows booksIn(World& world, const Row& packet) {
    return world.rows("SELECT packetBooks.*, userId AS giverId FROM packetBooks JOIN packets "
                      "ON packets.id = packetId WHERE packetId = ? ORDER BY packetBooks.id",
                      {packet.number("id")});
}

// The giver may have put the book into another packet too.
ClaimState claimState(Call& call, const Row& entry) {
    if (const qint64 receiver = entry.number("receiverId")) return receiver == call.user() ? Received : Taken;
    return mayGiveAway(call.world, entry.number("giverId"), entry.number("bookId")) ? Available : Taken;
}

QJsonObject packetBookJson(Call& call, const Row& entry) {
    return joined(bookJson(call, call.world.get("books", entry.number("bookId"))),
                  {{"status", int(claimState(call, entry))}});
}

QJsonObject packetJson(World& world, const Row& packet) {
    return joined(userJson(world, packet.number("userId")), {{"giveId", packet.text("id")},
                                                             {"advice", packet["advice"]},
                                                             {"creationDate", packet["created"]},
                                                             {"getDate", packet["created"]}});
}

QJsonObject giftJson(Call& call, const Row& gift) {
    const Row book = call.world.get("books", gift.number("bookId"));
    const Row other = call.world.get("users", gift.number("otherId"));
    return joined(bookJson(call, book), {{"authorName", book["author"]},
                                         {"desc", book["descs"]},
                                         {"getDate", gift["claimed"]},
                                         {"status", 1},
                                         {"nickName", other["nickName"]},
                                         {"custImg", other["avatar"]}});
}

QJsonObject giftList(Call& call, const QString& mine, const QString& others) {
    const Rows all = call.world.rows("SELECT bookId, claimed, " + others + " AS otherId FROM packetBooks " +
                                         "JOIN packets ON packets.id = packetId WHERE receiverId AND " +
                                         mine + " = ? ORDER BY claimed DESC, packetBooks.id",
                                     {call.member()});
    const Rows page = all.mid(call.number("start") - 1, call.number("amount"));
    return {{"amount", all.size()}, {"saleList", call.list(page, giftJson)}};
}
}

STANDIN_ACTION(giveMediaGive) {
    const qint64 user = call.member();
    const QList<qint64> books = call.numbers("mediaIds");
    if (books.size() > mostBooksInAPacket) refuse(Status::BadParameter, "最多只可以赠送100本书");
    const qint64 packet = call.make("packets", {{"userId", user}, {"advice", call.text("advice")}});
    if (call.isRevision())
        world.run("DELETE FROM packetBooks WHERE packetId = ? AND NOT receiverId", {packet});
    for (const qint64 book : books) {
        if (!mayGiveAway(world, user, book)) refuse(Status::Forbidden, "只能赠送自己购买的图书");
        if (books.count(book) > 1) refuse(Status::BadParameter, "同一本书只能赠送一次");
        world.insert("packetBooks", {{"packetId", packet}, {"bookId", book}});
    }
    return {{"mediaPacketId", QString::number(packet)}};
}

STANDIN_ACTION(getMediaStatusOfSend) {
    const Row packet = packetOf(call);
    const Rows books = booksIn(world, packet);
    const qint64 puts = std::ranges::count_if(books, [](const Row& book) { return book.flag("receiverId"); });
    return {{"mediaPacket",
             joined(packetJson(world, packet),
                    {{"puts", puts}, {"total", books.size()}, {"status", int(puts == books.size())}})}};
}

STANDIN_ACTION(getMediaGiveStatusOfReceive) {
    return {{"mediaList", call.list(booksIn(world, packetOf(call)), packetBookJson)}};
}

STANDIN_ACTION(getMediaGive) {
    const qint64 user = call.member();
    const QList<qint64> wanted = call.numbers("mediaIds");
    QJsonArray given;
    for (const Row& entry : booksIn(world, packetOf(call))) {
        const qint64 book = entry.number("bookId");
        if (!wanted.contains(book) || claimState(call, entry) != Available || ownsBook(world, user, book))
            continue;
        world.update("packetBooks", entry.number("id"), {{"receiverId", user}, {"claimed", world.now()}});
        giveBook(world, entry.number("giverId"), book, Relation::Gone);
        giveBook(world, user, book, Relation::Gift);
        given << joined(bookJson(call, world.get("books", book)),
                        {{"isFull", 1}, {"isSupportFullBuy", 1}, {"priceUnit", 0}});
    }
    return {{"amount", given.size()}, {"list", given}};
}

STANDIN_ACTION(getMediaGiveStatusOfSender) {
    const Row packet = packetOf(call);
    QJsonArray groups;
    for (const Row& group : world.rows("SELECT receiverId, max(claimed) AS time FROM packetBooks "
                                       "WHERE packetId = ? GROUP BY receiverId ORDER BY time DESC",
                                       {packet.number("id")})) {
        const qint64 receiver = group.number("receiverId");
        Rows books = booksIn(world, packet);
        books.removeIf([=](const Row& book) { return book.number("receiverId") != receiver; });
        const QJsonObject who =
            receiver ? joined(userJson(world, receiver), {{"getDate", group["time"]}}) : QJsonObject();
        groups << joined(who,
                         {{"status", int(receiver != 0)}, {"mediaList", call.list(books, packetBookJson)}});
    }
    return joined(packetJson(world, packet), {{"mediaList", groups}});
}

STANDIN_ACTION(getMyGiveList) { return giftList(call, "userId", "receiverId"); }

STANDIN_ACTION(getMyReceiveList) { return giftList(call, "receiverId", "userId"); }
}
