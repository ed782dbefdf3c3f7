/*
 * Opens the pages behind shared links over the network and looks for a word that proves the right
 * thing was found. The links stand in a table, each with the id to fill in and the word to expect.
 */
#include "standin/activities/Activities.h"
#include "standin/bars/Bars.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/plans/Plans.h"
#include "standin/posts/Posts.h"
#include "tests/standin/Fetch.h"
#include "tests/standin/Seller.h"

namespace standin {
namespace {
using Shares = Seller;

// As the application makes them; see ShareLink.
TEST_F(Shares, LeadToAPageThatTellsOfTheThing) {
    // The activity has an id apart from that of its post; the links below use both.
    const qint64 activity = activityOfPost(world, Activities::poems).number("id");
    const struct {
        QString path;
        qint64 id;
        const char* told;
    } links[]{
        {"/share/fenxiang/product/product.html?id=%1&mediaId=%1&mediaType=2", Books::journeyWest, "西游记"},
        {"/share/fenxiang/channel/channel.html?cId=%1", Channels::redChamber, "红楼夜话"},
        {"/share/fenxiang/bar/bar.html?barId=%1", Bars::redChamber, "红楼梦"},
        {"/share/fenxiang/bar/bar_posts.html?barId=5001&DigestId=%1", Posts::discussed, "林晚晴"},
        {"/share/zqreader50/load.html?%1", 0, "Velmora读书"},
        {"/html/media/h5/fenxiang/zs/index.html?mediaPacketId=%1", 7001, "瓦尔登湖"},
        {"/html/media/h5/fenxiang/dushujihua/plan_detail.html?planId=%1&pageDate=0", Plans::poems,
         "宋词三百首"},
        {"/html/media/h5/fenxiang/dushujihua/dkpm.html?tab=pm&processId=1&trainingId=%1",
         trainingOfBook(Books::tangPoems), "唐诗三百首"},
        {"/media/h5/fenxiang/dushujihua/activity_detail.html?barId=5008&DigestId=%1", Activities::poems,
         "人参加"},
        {"/media/h5/fenxiang/dushujihua/activity.html?planId=7001&activityId=%1", activity, "人参加"}};
    // arg() fills in every %1 of a path, so the product link gets the book's id twice.
    for (const auto& [path, id, told] : links) {
        // Adds parameters about the sharer, which must not disturb the page.
        const ServerAnswer page = fetch(seller, path.arg(id) + "&pubCustId=1001&custId=1001&deviceType=h5");
        EXPECT_EQ(page.status, 200) << path.toStdString();
        // Compares bytes, so the page has to be sent in UTF-8 like the words in the table.
        EXPECT_TRUE(page.body.contains(told)) << path.toStdString();
    }
}
}
}
