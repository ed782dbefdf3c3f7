/*
 * Serves the tabs of the store, the page of one topic and the VIP page. storePage picks a builder
 * by the rest of the path; the builders query books through booksOnSale and hand the rows to
 * markup, which turns them into lists and links. The condition on shelfStatus stands only in
 * booksOnSale, so a new list of books has to go through it too. Nothing is kept between requests,
 * and as each section queries on its own, a book may turn up in several. A topic is reached by the
 * address from topicAddress, whose stId the handler topic reads again.
 */
#include "standin/books/Books.h"
#include "standin/web/Markup.h"

// The store's pages, below the host of the web pages: its tabs are "store/featured.html",
// "store/ebooks.html", "store/serials.html" and "store/paper.html". A topic is a category of books.
namespace standin {
namespace {
// The handler topic has the same path written out once more, so both have to change together.
const QString topicPage = "/media/h5/zqreader50/special-page.html";
const QString areEBooks = "mediaType = 2", areSerials = "mediaType = 1", arePaper = "mediaType = 3";
// priceUnit has to be 0 too, since a book with a price of 0 may still be sold by chapter. The kind
// of book is left open, so a list of free books can mix kinds.
const QString areFree = "price = 0 AND priceUnit = 0";

// which and order become part of the SQL, so they have to be texts of this code; a value from
// outside belongs in values, for a ? in which. As which follows an AND without brackets, an OR in
// it would need its own, or books with another shelfStatus would get in.
Rows booksOnSale(World& world, const QString& which, const QString& order, int count,
                 const World::Values& values = {}) {
    return world.rows(QString("SELECT * FROM books WHERE shelfStatus = 1 AND %1 ORDER BY %2 LIMIT %3")
                          .arg(which, order)
                          .arg(count),
                      values);
}

Rows booksOfTopic(World& world, const QString& code, int count) {
    // NOT covers the single comparison in arePaper; a second condition joined to it by AND would
    // stay outside the NOT.
    return booksOnSale(world, "categoryId = ? AND NOT " + arePaper, "sales DESC", count, {code});
}

QString topicAddress(const QString& code) { return served(topicPage) + "?stId=" + code; }

// heading is used twice, as the title sent with the call and as HTML on the page, so it has to be
// a text that needs no escaping.
QString banner(World& world, const QString& code, const QString& heading, const QString& line) {
    const QString call =
        markup::calling("toSpecialDetail", {{"title", heading}, {"url", topicAddress(code)}});
    return QString("<a class=banner %1><h1>%2</h1><p>%3</p>%4</a>")
        .arg(call, heading, line, markup::bookStack(booksOfTopic(world, code, 3)));
}

QString entry(const QString& sign, const QString& name, const QString& call) {
    return QString("<a %1><i>%2</i>%3</a>").arg(call, sign, name);
}

QString entries() {
    // The file names have to be keys of the map in storePage, which refuses all others.
    return "<nav>" + entry("类", "分类", markup::opening("分类", "store/categories.html")) +
           entry("榜", "排行", markup::opening("排行", "store/ranking.html")) +
           entry("免", "免费", markup::opening("免费", "store/free.html")) +
           entry("频", "频道", markup::calling("toChannelList", {{"id", "all_pd_tj"}})) +
           entry("V", "VIP", markup::calling("toChannelList", {{"id", "all_rec_pdhyzq"}})) + "</nav>";
}

QString waysToPeople() {
    return "<nav>" + entry("友", "书友动态", markup::calling("toCommunity")) +
           entry("荐", "社区精选", markup::calling("toSubHome")) +
           entry("包", "我的钱包", markup::calling("toWallet")) + "</nav>";
}

QString channelRow(World& world) {
    QString all;
    // Takes the lowest ids, so a channel with a higher id doesn't appear once there are four
    // before it.
    for (const Row& channel : world.rows("SELECT * FROM channels ORDER BY id LIMIT 4"))
        all += QString("<a %1><img src='%2'><h3>%3</h3></a>")
                   .arg(markup::calling("toChannelDetail", {{"id", channel.text("id")}}),
                        channel.text("icon"), channel.text("title").toHtmlEscaped());
    return "<div class=channels>" + all + "</div>";
}

QString featuredTab(World& world) {
    // The codes of the banners are values of categoryId. Further down, equal scores are ordered by
    // sales and equal dates by id, while random() draws five books anew on each request.
    return "<div class=banners>" + banner(world, "GDXS", "重读古典", "几百年的好故事") +
           banner(world, "ZTMX", "侦探与冒险", "真相在下一页") +
           banner(world, "SCGF", "诗词之美", "每天读一首") + "</div>" + entries() +
           markup::section("主编推荐",
                           markup::covers(booksOnSale(world, areEBooks, "score DESC, sales DESC", 6))) +
           markup::section("热门频道", channelRow(world)) + markup::section("和书友一起", waysToPeople()) +
           markup::section("新书上架",
                           markup::listing(booksOnSale(world, areEBooks, "created DESC, id DESC", 3))) +
           markup::section("畅销榜", markup::ranking(booksOnSale(world, areEBooks, "sales DESC", 5)),
                           "store/ranking.html") +
           markup::section("免费好书", markup::covers(booksOnSale(world, areFree, "sales DESC", 3)),
                           "store/free.html") +
           markup::section("猜你喜欢", markup::listing(booksOnSale(world, areEBooks, "random()", 5)));
}

QString ebooksTab(World& world) {
    QString all;
    for (const Row& topic : world.rows("SELECT * FROM bookCategories ORDER BY position")) {
        const Rows books =
            booksOnSale(world, "categoryId = ? AND " + areEBooks, "sales DESC", 3, {topic.text("code")});
        // A topic without e-books on sale is left out, so no heading stands above an empty row.
        if (!books.isEmpty())
            all +=
                markup::section(topic.text("name"), markup::covers(books), topicAddress(topic.text("code")));
    }
    return all;
}

QString serialsTab(World& world) {
    // Serials are ordered by their last chapter and not by their own age, so an old one moves up
    // when lastChapterDate is renewed.
    return markup::section("国风漫画", markup::covers(booksOnSale(world, "mediaType = 4", "sales DESC", 6))) +
           markup::section("章回连载",
                           markup::listing(booksOnSale(world, areSerials, "lastChapterDate DESC", 20)));
}

QString paperTab(World& world) {
    return markup::section("纸书热卖", markup::covers(booksOnSale(world, arePaper, "sales DESC", 6))) +
           markup::section("全部纸书", markup::listing(booksOnSale(world, arePaper, "created DESC, id", 30)));
}

QString categoryTiles(World& world) {
    QString all;
    for (const Row& topic : world.rows("SELECT * FROM bookCategories ORDER BY position")) {
        // The tile needs both the number of books and the first cover, so the rows themselves are
        // fetched, and the number stops at 1000. For an empty topic mid() gives an empty list, and
        // the tile shows 0本 without a cover.
        const Rows books = booksOfTopic(world, topic.text("code"), 1000);
        all += QString("<a %1><h3>%2</h3><small>%3本</small>%4</a>")
                   .arg(markup::opening(topic.text("name"), topicAddress(topic.text("code"))),
                        topic.text("name").toHtmlEscaped(), QString::number(books.size()),
                        markup::bookStack(books.mid(0, 1)));
    }
    return "<div class=tiles>" + all + "</div>";
}

QString bestSellers(World& world) {
    return markup::section("畅销榜", markup::ranking(booksOnSale(world, areEBooks, "sales DESC", 20)));
}

QString freeBooks(World& world) {
    return markup::section("免费好书", markup::listing(booksOnSale(world, areFree, "sales DESC", 30)));
}
}

STANDIN_PATH(storePage, "/html/store/") {
    // Built once, on the first request. A key has to equal the rest of the path exactly, capitals
    // included.
    static const QMap<QString, QString (*)(World&)> pages{
        {"featured.html", featuredTab},    {"ebooks.html", ebooksTab},    {"serials.html", serialsTab},
        {"paper.html", paperTab},          {"ranking.html", bestSellers}, {"free.html", freeBooks},
        {"categories.html", categoryTiles}};
    // This test has to come first: on a const map, [] gives a null pointer for an unknown key, and
    // calling that would crash.
    if (!pages.contains(call.rest)) refuse(Status::NotFound, "没有这个页面");
    return markup::page("书城", pages[call.rest](world));
}

STANDIN_PATH(topic, "/media/h5/zqreader50/special-page.html") {
    const QString code = call.text("stId");
    const QString name = world.text("SELECT name FROM bookCategories WHERE code = ?", {code});
    const Rows books = booksOfTopic(world, code, 50);
    // Has to stand before books.first(), which must not be called on an empty list.
    if (books.isEmpty()) refuse(Status::NotFound, "没有这个专题");
    const QString line = QString("编辑精选 · 共%1本").arg(books.size());
    // This is the address that banners and tiles use as well, so a shared link leads back to this
    // topic.
    const QJsonObject share{{"shareUrl", topicAddress(code)},
                            {"shareDesc", name + "，" + line},
                            {"banner", coverOf(books.first())}};
    return markup::page(
        name, markup::hero("topic", name, line) + markup::section("本期书目", markup::listing(books)),
        markup::atOnce("getShareInfo", share));
}

STANDIN_PATH(vip, "/media/h5/zqreader50/baoyue-page.html") {
    const QString line = "精品图书，随心畅读";
    const QString promises =
        "<nav class=gold><p><i>读</i>免费畅读</p><p><i>新</i>每周上新</p><p><i>存</i>离线下载</p></nav>";
    // The price keeps out books that cost nothing anyway. booksOnSale joins this with a further
    // AND, so the two conditions need no brackets.
    const QString forMembers = "id IN (SELECT id FROM vipBooks) AND price > 0";
    return markup::page(
        "VIP",
        markup::hero("vip", "VIP 会员", line) + promises +
            markup::section("会员都在读",
                            markup::covers(booksOnSale(world, forMembers, "clickCnt DESC", 6))) +
            markup::section("本周上新",
                            markup::listing(booksOnSale(world, forMembers, "created DESC, id DESC", 5))),
        markup::atOnce("getShareInfo", {{"shareUrl", served(call.request.path)}, {"shareDesc", line}}));
}
}
