#include "tests/app/Whole/OtherPhone.h"

#include "standin/StandIn.h"
#include "standin/activities/Activities.h"
#include "standin/addresses/Addresses.h"
#include "standin/bars/Bars.h"
#include "standin/books/Ownership.h"
#include "standin/carts/Carts.h"
#include "standin/channels/Channels.h"
#include "standin/core/World.h"
#include "standin/messaging/Custom.h"
#include "standin/notices/Updates.h"
#include "standin/plans/Plans.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"

using namespace standin;

void doOnOtherPhone(StandIn& seller, qint64 me) {
    World& world = seller.world();
    // Any reply code but 0 is a refusal. It is only printed, because the other changes are still
    // worth having; a page then simply shows no trace of that one action.
    const auto act = [&](const char* action, const QVariantMap& parameters) {
        const StandIn::Reply reply = seller.ask(action, parameters, me);
        if (reply.code) std::printf("OTHER PHONE %s: %d %s\n", action, reply.code, qPrintable(reply.message));
    };
    const auto id = [&](const char* sql, const World::Values& values = {}) {
        return world.number(sql, values);
    };

    // Books: bought, borrowed, renewed, hidden, collected.
    for (const qint64 book : {Books::journeyWest, Books::threeKingdoms})
        giveBook(world, me, book);
    // Touches each loan of hers: one that was returned is lent again, and the others run for 30
    // days from the world's present time.
    world.run("UPDATE loans SET deadline = ?, isReturned = 0 WHERE userId = ?", {world.inDays(30), me});
    act("addAuthorizeEbook", {{"mediaId", Books::waterMargin}});
    act("hideUserBookList", {{"mediaId", QString::number(Books::dawnBlossoms)}, {"isHide", 1}});
    // Whether a book is collected is read from the table for each book, then the opposite action
    // is sent. The result is a visible change whatever the world began with.
    for (const qint64 book : {Books::journeyWest, Books::tangPoems, Books::redChamber})
        world.has("SELECT 1 FROM storeUps WHERE userId = ? AND targetId = ?", {me, book})
            ? act("zQReaderStoreUpCancel", {{"targetIds", QString::number(book)}})
            : act("zQReaderStoreUpSave", {{"type", "media"}, {"targetIds", QString::number(book)}});

    // Posts, articles, comments.
    act("zQReaderStoreUpSave", {{"type", "post"}, {"targetIds", QString::number(Posts::discussed)}});
    act("publishArticle",
        {{"title", "从另一部手机发的"}, {"content", "第二部手机也能写。"}, {"barId", Bars::redChamber}});
    // Names no post, so it changes each one that is hers by now, including whatever the article
    // just published has added to this table.
    world.run("UPDATE posts SET content = '改过了', title = '改过了' WHERE userId = ?", {me});
    // The choice with the lowest id is taken from the table, so no id has to be written down here.
    act("vote", {{"mediaDigestId", Posts::wordVote},
                 {"itemsIds", id("SELECT min(id) FROM voteItems WHERE postId = ?", {Posts::wordVote})}});

    // People, bars, channels.
    for (const qint64 person : {People::shen, People::gu, People::jiang})
        act(world.has("SELECT 1 FROM follows WHERE userId = ? AND followedId = ?", {me, person})
                ? "cancelBookFriend"
                : "addBookFriend",
            {{"friendPubId", person}});
    // Written straight into the tables, without an action. Leaving deletes the row and joining
    // inserts one, so the same check works again on a later call.
    for (const qint64 bar : {Bars::redChamber, Bars::journeyWest, Bars::science}) {
        const bool isIn = world.has("SELECT 1 FROM barMembers WHERE userId = ? AND barId = ?", {me, bar});
        if (isIn)
            world.run("DELETE FROM barMembers WHERE userId = ? AND barId = ?", {me, bar});
        else
            world.insert("barMembers", {{"barId", bar}, {"userId", me}, {"status", Standing::Member}});
    }
    for (const qint64 channel : {Channels::classics, Channels::redChamber}) {
        const bool isIn =
            world.has("SELECT 1 FROM channelSubscribers WHERE userId = ? AND channelId = ?", {me, channel});
        if (isIn)
            world.run("DELETE FROM channelSubscribers WHERE userId = ? AND channelId = ?", {me, channel});
        else
            world.insert("channelSubscribers", {{"channelId", channel}, {"userId", me}});
    }

    // Money and orders.
    giveBells(world, me, Bell::Gold, 12'345, "充值");
    act("signin", {});
    // This and the next two statements have no book or number to choose by: unpaid orders, coupons
    // and gift cards of hers all change at once.
    world.run("UPDATE orders SET paid = 1 WHERE userId = ? AND paid = 0", {me});
    world.run("UPDATE coupons SET isUsed = 1 WHERE userId = ?", {me});
    world.run("UPDATE giftCards SET remainValue = 0 WHERE userId = ?", {me});
    putIntoCart(world, Cart::paper, me, Books::paperThreeKingdoms, 3);
    putIntoCart(world, Cart::ebooks, me, Books::callToArms);
    world.run("UPDATE addresses SET name = '林小晚', street = '新街二号' WHERE userId = ?", {me});
    world.run("UPDATE invoices SET title = '新发票' WHERE userId = ?", {me});

    // Plans and serials.
    if (!runOf(world, me, Plans::poems))
        world.transaction([&] { joinPlan(world, me, Plans::poems); });
    else
        world.run("UPDATE planRuns SET isQuit = 1, status = 2 WHERE userId = ? AND planId = ?",
                  {me, Plans::poems});
    followSerial(world, me, Books::scholars, 3);

    // And somebody writes to her.
    sendChat(world, People::shen, me, "今晚读到哪里了？", "Text");
    // Comes after sendChat(), since a delivery before it would run without the new message.
    seller.relay.deliver();

    act("updateUser", {{"nickName", "晚晴新名"}, {"introduct", "新的简介"}});
}
