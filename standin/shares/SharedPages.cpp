/*
 * Serves the web pages behind shared links. sharedPage() finds the path in a table and calls the
 * function listed there, which reads its ids from the request and gathers a SharedThing; pageOf()
 * then turns that into HTML, whatever it describes. A new kind of page thus needs one such
 * function and an entry in the table. The page about the application itself skips the table but
 * shares pageOf().
 */
#include "standin/activities/Activities.h"
#include "standin/articles/Articles.h"
#include "standin/books/Books.h"
#include "standin/pictures/Pictures.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"
#include "standin/web/Markup.h"

// Where the links lead that the application gives to other people. Each page tells of one thing.
namespace standin {
namespace {
// The functions below fill this by position, so the order of the fields matters. What they leave
// out stays empty, apart from the heading, and pageOf() omits empty parts.
struct SharedThing {
    QString title, line, text;
    Rows books;
    QString picture;
    QString heading = "简介"; // of the text
};

// An unknown user and one without a nickname both give an empty text, and so the general name.
QString nameOf(World& world, qint64 user) {
    const QString name = world.text("SELECT nickName FROM users WHERE id = ?", {user});
    return name.isEmpty() ? "一位书友" : name;
}

// Prefers "custId", then "pubCustId"; with neither it looks for user 0.
QString sharer(Call& call) { return nameOf(call.world, call.number("custId", call.number("pubCustId", 0))); }

SharedThing sharedBook(Call& call) {
    const Row book = call.row("books", "id");
    return {book.text("title"), book.text("author"), book.text("recommandWords"), {book}};
}

SharedThing sharedChannel(Call& call) {
    const Row channel = call.row("channels", "cId");
    return {channel.text("title"), "频道", channel.text("description"), {}, channel.text("icon")};
}

SharedThing sharedBookList(Call& call) {
    const Row list = call.row("bookLists", "bookListId");
    // Commas around both the list and the id allow only whole ids to match: in ",12,3," the search
    // for ",2," fails, where a bare 2 would be found inside 12.
    return {list.text("title"), sharer(call) + "推荐的书单", list.text("description"),
            call.world.rows("SELECT * FROM books WHERE instr(',' || ? || ',', ',' || id || ',')",
                            {list.text("books")})};
}

SharedThing sharedArticle(Call& call) {
    const Row article = articleWithId(call.world, call.number("digestId"));
    return {article.text("title"),   sharer(call) + "推荐你读",
            article.text("content"), booksOfArticle(call.world, article),
            article.text("picture"), "正文"};
}

SharedThing sharedPost(Call& call) {
    const Row post = call.row("posts", "DigestId");
    return {post.text("title"), sharer(call) + "推荐你读", post.text("content"), {}, "", "正文"};
}

SharedThing sharedBar(Call& call) {
    const Row bar = call.row("bars", "barId");
    return {bar.text("name"), "书吧", bar.text("brief"), {}, bar.text("picture")};
}

// The giver is read from the packet and not from the request, so the link need not name a user.
SharedThing sharedGift(Call& call) {
    const Row packet = call.row("packets", "mediaPacketId");
    return {"送你几本好书", nameOf(call.world, packet.number("userId")) + "的赠书", packet.text("advice"),
            call.world.rows("SELECT books.* FROM books JOIN packetBooks ON bookId = books.id "
                            "WHERE packetId = ? ORDER BY packetBooks.id",
                            {packet.number("id")})};
}

// A plan refers to trainings and each of these to a book; the books come in the order of their
// positions in the plan.
Rows booksOfPlan(World& world, qint64 plan) {
    return world.rows("SELECT books.* FROM planTrainings JOIN trainings ON trainings.id = trainingId "
                      "JOIN books ON books.id = bookId WHERE planId = ? ORDER BY position",
                      {plan});
}

SharedThing sharedPlan(Call& call) {
    const Row plan = call.row("plans", "planId");
    return {plan.text("name"), sharer(call) + "的读书计划", plan.text("introduction"),
            booksOfPlan(call.world, plan.number("id"))};
}

SharedThing sharedTraining(Call& call) {
    const Row training = call.row("trainings", "trainingId");
    const Row book = call.world.get("books", training.number("bookId"));
    // The progress is that of the user who shared the link. Without a run the page just says that
    // the book is being read.
    const Row run = trainingRunOf(call.world, call.number("pubCustId", 0), training.number("id"));
    // The rate is a fraction, so 0.456 shows as 46%.
    const QString progress = run ? QString("已经读了%1%").arg(qRound(100 * run.real("totalRate"))) : "正在读";
    return {book.text("title"), sharer(call) + progress, "每天读一点，把想读的书读完。", {book}};
}

SharedThing sharedActivity(Call& call) {
    // The link names either the activity or the post that announces it. The second way may find
    // nothing, so the result is checked before its post and plan are read.
    const Row activity = call.has("activityId") ? call.row("activities", "activityId")
                                                : activityOfPost(call.world, call.number("DigestId"));
    if (!activity) refuse(Status::NotFound, "没有这个活动");
    const Row post = call.world.get("posts", activity.number("postId"));
    // The number of people who take part is the length of the ranking.
    return {post.text("title"), QString("读书活动 · %1人参加").arg(rankingOf(call.world, activity).size()),
            post.text("content"), booksOfPlan(call.world, activity.number("planId"))};
}

SharedThing theApplication(Call& call) {
    return {"Velmora读书", "书架、书城和书友，都在这里", "在手机上打开应用，一起来读吧。",
            call.world.rows("SELECT * FROM books WHERE mediaType = 2 ORDER BY sales DESC LIMIT 3")};
}

ServerAnswer pageOf(const SharedThing& thing) {
    QString body = markup::hero("topic", thing.title, thing.line);
    if (!thing.picture.isEmpty()) body += "<img class=shared src='" + thing.picture.toHtmlEscaped() + "'>";
    QString words;
    // Each line of the text becomes a paragraph and blank ones are dropped. Escaping comes before
    // the tags are added, so a "<" in the text shows as a character.
    for (const QString& paragraph : thing.text.split('\n', Qt::SkipEmptyParts))
        words += "<p>" + paragraph.toHtmlEscaped() + "</p>";
    if (!words.isEmpty()) body += markup::section(thing.heading, words);
    if (!thing.books.isEmpty()) body += markup::section("图书", markup::listing(thing.books));
    return markup::page(thing.title, body);
}

ServerAnswer sharedPage(Call& call) {
    // Several paths may share a function, as the three for a training do. The map is built on the
    // first request and kept.
    static const QMap<QString, SharedThing (*)(Call&)> pages{
        {"product/product.html", sharedBook},
        {"channel/channel.html", sharedChannel},
        {"channel/channelbooklist.html", sharedBookList},
        {"channel/channelartical.html", sharedArticle},
        {"discover/discover-page.html", sharedArticle},
        {"bar/bar.html", sharedBar},
        {"bar/bar_posts.html", sharedPost},
        {"zs/index.html", sharedGift},
        {"dushujihua/plan_detail.html", sharedPlan},
        {"dushujihua/plan.html", sharedPlan},
        {"dushujihua/dkpm.html", sharedTraining},
        {"dushujihua/day.html", sharedTraining},
        {"dushujihua/train.html", sharedTraining},
        {"dushujihua/activity_detail.html", sharedActivity},
        {"dushujihua/activity.html", sharedActivity}};
    // Has to precede the lookup: for a missing key the map would return a null pointer, and the
    // next line would call it.
    if (!pages.contains(call.rest)) refuse(Status::NotFound, "没有这个页面");
    return pageOf(pages[call.rest](call));
}
}

// The three prefixes differ only in where the link points; what follows them is looked up in the
// same table.
STANDIN_PATH(sharedFromShareHost, "/share/fenxiang/") { return sharedPage(call); }
STANDIN_PATH(sharedFromHtmlHost, "/html/media/h5/fenxiang/") { return sharedPage(call); }
STANDIN_PATH(sharedFromBaseHost, "/media/h5/fenxiang/") { return sharedPage(call); }
// Drawn anew for each request, as no image file lies behind this path.
STANDIN_PATH(shakePicture, "/zqreader/yaoyiyao/find_shake_share_iv.png") {
    return answerWithImage(drawScene("lamplight", {300, 300}));
}
STANDIN_PATH(sharedApplication, "/share/zqreader50/load.html") { return pageOf(theApplication(call)); }
}
