/*
 * Drives a web view with real pages from local servers and checks loading, scripts, scrolling,
 * drawing, input, the bridge, and what a page may reach or learn. The page runs in a process of
 * its own, so answers and pictures come later: a test starts a load, takes its result with
 * outcome(), and polls with soon() for the rest. The Listener queues the results in order, and the
 * Site answers and records requests. Tests that expect something not to happen mostly repeat it
 * with an ordinary page, since silence alone would prove nothing.
 */
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/StripOfPage.h"
#include "platform/ui/web/UIWebView.h"
#include "platform/ui/web/WebContentView.h"
#include "platform/ui/web/WebHost.h"
#include "standin/http/FileAnswers.h"
#include "standin/http/HTTPServer.h"
#include "tests/ui/Stage.h"

#include <QBuffer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QTest>

#include <csignal>

namespace {

// Records what the view tells its delegate. A finished load is a 0, a failed one its error code,
// in the order they come; a clicked link is noted even if it is then refused.
struct Listener : QObject, UIWebViewDelegate {
    bool webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                UIWebViewNavigationType type) override {
        if (type == UIWebViewNavigationType::LinkClicked) links << request.url.path();
        return !request.url.path().contains("forbidden");
    }
    void webViewDidFinishLoad(UIWebView*) override { outcomes << 0; }
    void webViewDidFailLoad(UIWebView*, const Error& error) override { outcomes << error.code; }

    QStringList links;
    QList<int> outcomes;
};

// Answers a path that has no page of its own with a page whose title is the path, so
// document.title tells where the view has arrived. A detour goes before a page.
struct Site {
    Site() { server.start(); }
    QString address(const QString& path) const {
        return QString("http://127.0.0.1:%1").arg(server.port()) + path;
    }

    // Declared before the server, whose handler uses them, so that they are still there while it
    // is being destroyed.
    QMap<QString, QString> pages, detours;
    QList<ServerRequest> requests;
    HTTPServer server{[this](const ServerRequest& request) {
        requests << request;
        if (detours.contains(request.path))
            return ServerAnswer{302, {{"Location", detours[request.path].toUtf8()}}, {}};
        return standin::answerWithHtml(pages.value(request.path, "<title>" + request.path + "</title>"));
    }};
};

// Bands of 500 points: red, lime, blue, red …
QString bands(int count) {
    QString html = "<!DOCTYPE html><body style='margin:0'>";
    // A band's id is its number and its top is 500 times that: band 14 starts at 7000.
    for (int band = 0; band < count; ++band)
        html += QString("<div id=%1 style='height:500px;background:%2'></div>")
                    .arg(band)
                    .arg(QStringList{"red", "lime", "blue"}[band % 3]);
    return html;
}

// Pictures have two pixels to a point, so 375 points are 750 pixels and a band is 1000 high. The
// first and last row of each band are read at the right edge, where a missing part or a shift by
// one row shows. Lime is what Qt calls green.
void expectBands(const QImage& picture, int count) {
    // Leaves before pixels outside a smaller picture are read.
    ASSERT_EQ(picture.size(), QSize(750, 1000 * count));
    for (int band = 0; band < count; ++band)
        for (const int y : {0, 999})
            EXPECT_EQ(picture.pixelColor(749, band * 1000 + y),
                      QList({Qt::red, Qt::green, Qt::blue})[band % 3])
                << band;
}

class WebView : public Stage {
protected:
    WebView() {
        // The patience is shared by all views and some tests change it, so it is set anew for each
        // test.
        UIWebView::scriptPatience = 60;
        view->setDelegate(&listener);
    }

    // Handles events while it waits and returns as soon as the condition holds, after a minute at
    // the latest.
    static bool soon(const std::function<bool()>& condition) { return QTest::qWaitFor(condition, 60'000); }
    // Takes the oldest result out of the queue, so each load has to be asked for once. If none
    // comes it returns 1, which is not success, instead of reading an empty list.
    int outcome() {
        EXPECT_TRUE(soon([&] { return !listener.outcomes.isEmpty(); }));
        return listener.outcomes.isEmpty() ? 1 : listener.outcomes.takeFirst();
    }
    // Returns when the page is loaded and all activity has ended, so that a tap or a look at the
    // screen meets a finished page. It takes the load's result itself. A failure in here ends this
    // function only, not the test.
    void show(const QString& html, const QUrl& base = {}) {
        view->loadHTMLString(html, base);
        ASSERT_EQ(outcome(), 0);
        ASSERT_TRUE(soon([] { return !Activity::isUnderWay(); }));
    }
    std::string ask(const QString& script) {
        return view->stringByEvaluatingJavaScript(script).toStdString();
    }
    // Takes points and reads the screen's picture at twice the coordinates. It polls, because a
    // page's new frame arrives some time after the change.
    bool shows(const QPoint& point, const QColor& color) {
        return soon([&] { return UIScreen::mainScreen().picture().pixelColor(point * 2) == color; });
    }

    Listener listener;
    Site site;
    UIWebView* view = put(make<UIWebView>(), {0, 0, 375, 600});
};

}

TEST_F(WebView, AnswersScriptsAsText) {
    // No page has been loaded yet, and the answer is empty rather than an error.
    EXPECT_EQ(ask("1"), "");
    show("<title>书</title>");
    // Large numbers keep all their digits, lists are joined with commas, and null, undefined and a
    // script that throws all give an empty text.
    const std::pair<const char*, const char*> cases[] = {{"document.title", "书"},
                                                         {"1200000", "1200000"},
                                                         {"1.5", "1.5"},
                                                         {"1 < 2", "true"},
                                                         {"null", ""},
                                                         {"undefined", ""},
                                                         {"nothing()", ""},
                                                         {"[innerWidth, innerHeight]", "375,600"}};
    for (const auto& [script, answer] : cases)
        EXPECT_EQ(ask(script), answer) << script;
    EXPECT_EQ(view->request().url, QUrl("about:blank"));
}

TEST_F(WebView, IsMeasuredAtItsNewSize) {
    show("<!DOCTYPE html><body style='margin:0'><div style='height:120px'></div>");
    // A document reports at least the height of its window, which was 600 at loading. The answer
    // is 120 only if the script already sees the new height.
    view->setHeight(1);
    EXPECT_EQ(ask("document.documentElement.scrollHeight"), "120");
    EXPECT_EQ(view->sizeThatFits({}), QSizeF(375, 120));
}

TEST_F(WebView, ScrollsWithItsScrollViewAndFollowsThePage) {
    show(bands(6));
    EXPECT_TRUE(shows({100, 100}, Qt::red));
    EXPECT_EQ(view->scrollView()->contentSize(), QSizeF(375, 3000));
    // Point 100 of the screen now shows 1100 of the page, which is in band 2, the blue one.
    view->scrollView()->setContentOffset({0, 1000});
    EXPECT_EQ(ask("scrollY"), "1000");
    EXPECT_TRUE(shows({100, 100}, Qt::blue));
    ask("scrollTo(0, 500)");
    // The other direction: the page scrolls by itself and the scroll view follows.
    EXPECT_TRUE(soon([&] { return view->scrollView()->contentOffset().y() == 500; }));
}

TEST_F(WebView, AsTallAsItsDocumentShowsThePartInSight) {
    // Here an outer scroll view moves the whole web view, which is as tall as its page, so the
    // page itself never scrolls.
    auto* list = put(make<UIScrollView>(), {0, 0, 375, 600});
    list->addSubview(view);
    list->setContentSize({375, 20000});
    show(bands(40));
    view->setHeight(20000);
    // With 100 added for the point looked at, these are bands 1, 26 and 36.
    for (const auto& [offset, color] : {std::pair{500, Qt::green}, {13000, Qt::blue}, {18000, Qt::red}}) {
        list->setContentOffset({0, double(offset)});
        EXPECT_TRUE(shows({100, 100}, color)) << offset;
    }
    // While the view is scrolled this far, a point of the view has to be converted before a script
    // can use it. 18100 lies in band 36.
    const double y = view->pointInViewport({10, 18100}).y();
    EXPECT_EQ(ask(QString("document.elementFromPoint(10, %1).id").arg(y)), "36");
    list->setContentOffset({0, 500});
    EXPECT_TRUE(shows({100, 100}, Qt::green));
    // A script finds elements only within the page's viewport, so this has to reach far below the
    // part in sight: 7100 is in band 14.
    EXPECT_EQ(ask("document.elementFromPoint(10, 7100).id"), "14");
    // A part that is not on the screen can be pictured as well, again at two pixels to a point.
    const QImage farAway = view->pictureOfRect({0, 7100, 50, 50});
    ASSERT_EQ(farAway.size(), QSize(100, 100));
    EXPECT_EQ(farAway.pixelColor(5, 5), Qt::blue);
}

TEST_F(WebView, APictureHasAllPartsOfAPageThatHasJustGrown) {
    view->setHeight(100);
    show(bands(8));
    // The page was drawn at a height of 100. The picture is asked for right after the change, so
    // it has to wait for the 3900 points that are new.
    view->setHeight(4000);
    expectBands(view->pictureOfRect(view->bounds()), 8);
}

TEST_F(WebView, APictureOfATallPageIsWholeWhereverItIsRead) {
    auto* list = put(make<UIScrollView>(), {0, 0, 375, 600});
    list->addSubview(view);
    list->setContentSize({375, 12000});
    show(bands(24));
    view->setHeight(12000);
    // The top and the very end, 12000 - 600.
    for (const int offset : {0, 11400}) {
        list->setContentOffset({0, double(offset)});
        expectBands(view->pictureOfRect(view->bounds()), 24);
        // Taking the picture must not leave the view scrolled: 11500 is in band 23, which is blue.
        EXPECT_TRUE(shows({100, 100}, offset ? Qt::blue : Qt::red)) << "it stays where it was";
    }
}

TEST_F(WebView, GrowingAfterItsLoadIsWorkUntilAFrameHasCome) {
    view->setHeight(1);
    show(bands(2));
    // Changing the height counts as activity although no load is under way. Otherwise whoever
    // waits for quiet would look at the screen before the new part is drawn.
    view->setHeight(600);
    ASSERT_TRUE(soon([] { return !Activity::isUnderWay(); }));
    EXPECT_TRUE(shows({200, 550}, Qt::green)); // on a busy machine a moment later

    WebContentView::drawingPatience = 1000;
    // A page caught in this loop can't deliver a frame for the new height, and the activity still
    // has to end.
    view->evaluateJavaScript("while (true);");
    view->setHeight(650);
    EXPECT_TRUE(Activity::isUnderWay());
    EXPECT_TRUE(soon([] { return !Activity::isUnderWay(); }));
}

TEST_F(WebView, LetsThroughWhatIsBehindUnlessOpaque) {
    window->setBackgroundColor(Qt::yellow);
    view->setBackgroundColor(Qt::green);
    view->setOpaque(false);
    show("<p>字</p>");
    // The window's colour shows through, not the view's own background.
    EXPECT_TRUE(shows({200, 300}, Qt::yellow));
    view->setOpaque(true);
    view->scrollView()->setNeedsDisplay();
    // An opaque view puts white behind a page that sets no background.
    EXPECT_TRUE(shows({200, 300}, Qt::white));
}

TEST_F(WebView, FollowsLinksThatTheDelegateAllowsAndKeepsAHistory) {
    // Two links of 100 points each, one below the other, so a tap at 50 meets the forbidden one
    // and a tap at 150 the other.
    site.pages["/a"] = "<body style='margin:0'><style>a {display:block;height:100px}</style>"
                       "<a href='/forbidden'></a><a href='/b'></a>";
    int taps = 0;
    // The page and the application's own recognizers both get a tap; neither takes it from the
    // other.
    view->addGestureRecognizer(make<UITapGestureRecognizer>(view, [&](auto&) { ++taps; }));
    view->loadRequest(HTTPRequest::get(site.address("/a")));
    ASSERT_EQ(outcome(), 0);
    ASSERT_TRUE(soon([] { return !Activity::isUnderWay(); }));
    Finger::tap({50, 50});
    ASSERT_TRUE(soon([&] { return listener.links.size() == 1; }));
    Finger::tap({50, 150});
    // Looks for a success anywhere in the queue, whatever was reported before it.
    ASSERT_TRUE(soon([&] { return listener.outcomes.contains(0); }));
    EXPECT_EQ(listener.links, QStringList({"/forbidden", "/b"}));
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(ask("document.title"), "/b");
    // One for /a and one for /b: the refused link was never fetched. Requests with other methods
    // are not counted.
    EXPECT_EQ(std::ranges::count(site.requests, "GET", &ServerRequest::method), 2);

    // Going back has to be judged by its own result, not by one left over.
    listener.outcomes.clear();
    ASSERT_TRUE(view->canGoBack());
    view->goBack();
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(view->request().url.path(), "/a");
    EXPECT_TRUE(view->canGoForward());
}

TEST_F(WebView, ALinkToANewWindowIsAskedAboutLikeAnyOther) {
    site.pages["/a"] = "<body style='margin:0'><style>a {display:block;height:100px}</style>"
                       "<a href='/forbidden' target='_blank'></a><a href='/b' target='_blank'></a>";
    view->loadRequest(HTTPRequest::get(site.address("/a")));
    ASSERT_EQ(outcome(), 0);
    ASSERT_TRUE(soon([] { return !Activity::isUnderWay(); }));
    Finger::tap({50, 50});
    ASSERT_TRUE(soon([&] { return listener.links.size() == 1; }));
    Finger::tap({50, 150});
    // The allowed link opens in this same view, as there is no other window for it.
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(listener.links, QStringList({"/forbidden", "/b"}));
    EXPECT_EQ(ask("document.title"), "/b");
}

TEST_F(WebView, ATapIsNotOvertakenByTheScrollingAfterIt) {
    show(bands(6) + "<script>var tapped = ''; onclick = event => tapped = event.target.id</script>");
    Finger::tap({50, 50});
    // Follows at once, perhaps before the page has handled the tap. If the scrolling came first,
    // the same point would be at 1050 and hit band 2.
    view->scrollView()->setContentOffset({0, 1000});
    ASSERT_TRUE(soon([&] { return !ask("tapped").empty(); }));
    EXPECT_EQ(ask("tapped"), "0");
}

TEST_F(WebView, TypesIntoAField) {
    show("<body style='margin:0'><input id=field style='width:200px;height:50px'>");
    Finger::tap({50, 25});
    // The page reports that a field has the focus, and the scroll view becomes first responder.
    // Keys typed before that would not reach the field.
    ASSERT_TRUE(soon([&] { return view->scrollView()->isFirstResponder(); }));
    type("ab");
    EXPECT_TRUE(soon([&] { return ask("field.value") == "ab"; }));
    compose({}, "书");
    EXPECT_TRUE(soon([&] { return ask("field.value") == "ab书"; }));
}

TEST_F(WebView, PostsAndReloadsATextFromItsBase) {
    HTTPRequest request = HTTPRequest::get(site.address("/form"));
    request.method = "POST";
    request.body = "{\"a\": 1}";
    view->loadRequest(request);
    ASSERT_EQ(outcome(), 0);
    EXPECT_EQ(site.requests.last().body, request.body);

    // The text is shown under an address that has not been fetched. Reloading does fetch it, so
    // the server's title replaces the text's.
    show("<title>text</title>", site.address("/base"));
    view->reload();
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(ask("document.title"), "/base");
}

TEST_F(WebView, TellsWhyALoadEnded) {
    view->loadRequest(HTTPRequest::get(site.address("/first")));
    // The second load replaces the first, which must still be reported, as cancelled and before
    // the second one's success.
    view->loadRequest(HTTPRequest::get(site.address("/second")));
    EXPECT_EQ(outcome(), URLError::Cancelled);
    EXPECT_EQ(outcome(), 0);

    // Taken while the server runs, since the address contains its port.
    const QString address = site.address("/gone");
    site.server.stop();
    view->loadRequest(HTTPRequest::get(address));
    EXPECT_EQ(outcome(), URLError::NoConnection);
    // A failed load must not leave the activity counted, or waiting for quiet would never end.
    EXPECT_FALSE(Activity::isUnderWay());
}

TEST_F(WebView, ShowsATextOfManyMegabytes) {
    // A million characters of three bytes each in UTF-8.
    show("<!DOCTYPE html><p hidden>" + QString(1'000'000, u'书') + "</p><script>var last = 7</script>",
         site.address("/long"));
    // Shows that the text is whole, that the script behind it ran, that the base is the page's
    // address, and that the doctype still came first: CSS1Compat is the standards mode.
    EXPECT_EQ(
        ask("[document.querySelector('p').textContent.length, last, location.pathname, document.compatMode]"),
        "1000000,7,/long,CSS1Compat");
}

TEST_F(WebView, ReachesNoFileButThePicturesItIsOffered) {
    QTemporaryDir folder;
    QImage picture(3, 3, QImage::Format_RGB32);
    picture.fill(Qt::red);
    picture.save(folder.filePath("secret.png"));
    const QString file = QUrl::fromLocalFile(folder.filePath("secret.png")).toString();
    // Tries the file in two ways, by fetch and as an image; each adds one entry, whether it
    // succeeds or not.
    const QString attempts = R"(var outcomes = [];
        fetch('%1').then(() => outcomes.push('read'), () => outcomes.push('refused'));
        Object.assign(new Image, {onload() { outcomes.push('read') }, onerror() { outcomes.push('refused') }, src: '%1'});)";
    // A base that is itself a local folder, even the one with the file in it, must not open the
    // way to it.
    for (const QUrl& base :
         {QUrl(Bundle::path() + "?deviceType=a"), QUrl::fromLocalFile(folder.path() + '/')}) {
        show("<script>" + attempts.arg(file) + "</script>", base);
        ASSERT_TRUE(soon([&] { return ask("outcomes.length") == "2"; }));
        EXPECT_EQ(ask("outcomes"), "refused,refused");
    }
    // Nor may the view be sent to a file directly.
    view->loadRequest(HTTPRequest::get(file));
    EXPECT_EQ(outcome(), URLError::BadAddress);

    // The one way in: the application hands over the picture's bytes and gets an address that the
    // page can show. A width of 3 proves that it was loaded.
    ask("var offered = new Image; offered.src = '" + view->offerPicture(*Files::read(QUrl(file).path())) +
        "'");
    EXPECT_TRUE(soon([&] { return ask("offered.naturalWidth") == "3"; }));
}

// Straight, by a detour over its own server, and as a page that reads where its reader came from.
TEST_F(WebView, ShowsPicturesOfOtherServersWhichDontLearnItsAddress) {
    QImage dot(3, 3, QImage::Format_RGB32);
    dot.fill(Qt::red);
    QBuffer file;
    dot.save(&file, "PNG");
    QList<ServerRequest> requests;
    // Gives the picture at one path. Any other path is a page that sends its referrer back in the
    // query, so a leak through script shows up in the requests.
    HTTPServer other([&](const ServerRequest& request) {
        requests << request;
        return request.path == "/dot.png"
                   ? standin::answerWithBytes(file.data(), "image/png", request)
                   : standin::answerWithHtml(
                         "<script>new Image().src = '/read?' + document.referrer</script>");
    });
    other.start();
    const QString host = QString("http://127.0.0.1:%1").arg(other.port());
    site.detours["/detour"] = host + "/dot.png";
    // The second policy is the page's own wish to send its full address everywhere, and it must
    // not be granted.
    for (const QString policy : {"", "<meta name=referrer content=unsafe-url>"}) {
        requests.clear();
        show(policy +
                 QString("<img src='%1/dot.png'><img src=/detour><iframe src='%1/page'></iframe>").arg(host),
             site.address("/page?token=secret"));
        EXPECT_EQ(ask("[...document.images].map(image => image.naturalWidth)"), "3,3") << qPrintable(policy);
        // The picture asked for directly, the picture by the detour, the framed page, and what
        // that page's script requests.
        ASSERT_TRUE(soon([&] { return requests.size() == 4; }));
        // The address could come along in a header or in the query that the script writes.
        for (const ServerRequest& request : requests) {
            EXPECT_FALSE(request.query.contains("secret"));
            for (const auto& value : request.headers)
                EXPECT_FALSE(value.contains("secret"));
        }
    }
}

TEST_F(WebView, ATextOfAStrangersShowsPhotographsOnly) {
    QImage dot(3, 3, QImage::Format_RGB32);
    dot.fill(Qt::red);
    QBuffer photograph;
    dot.save(&photograph, "PNG");
    const QByteArray drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='3' height='3'/>";
    // The endless one begins as a proper picture, but 33 MiB follow it.
    const QMap<QString, QByteArray> files{{"/photograph", photograph.data()},
                                          {"/drawing", drawing},
                                          {"/endless", photograph.data() + QByteArray(33 << 20, 'x')}};
    // Everything is called a drawing here, so the type can't decide; the content has to.
    HTTPServer server([&](const ServerRequest& request) {
        return standin::answerWithBytes(files[request.path], "image/svg+xml", request);
    });
    server.start();
    view->takeNoDrawings();
    // Fills in the port only. The place that is left takes a file's name below.
    const QString picture = QString("<img src='http://127.0.0.1:%1/%2'>").arg(server.port());
    show(picture.arg("photograph") + picture.arg("drawing") + picture.arg("endless"), site.address("/"));
    // The photograph is shown in spite of its type. The drawing and the oversized file are
    // refused.
    EXPECT_EQ(ask("[...document.images].map(image => image.naturalWidth)"), "3,0,0");
}

// Anybody can put a drawing beside a server's pages. A script in it would read the address of the page that
// leads there.
TEST_F(WebView, NoFileBesideAPageRunsScripts) {
    // A script that runs gives itself away by a request, which also names the type of its
    // document.
    const QString script = "new Image().src = '/acted?' + document.contentType;";
    const QString xhtml = "http://www.w3.org/1999/xhtml", svg = "http://www.w3.org/2000/svg",
                  sheets = "http://www.w3.org/1999/XSL/Transform";
    // Five kinds of file in which a browser could run a script: a drawing, XHTML, XML turned into
    // a page by a stylesheet, that stylesheet itself, and a drawing sent without a type. The last
    // entry is the ordinary page used for comparison.
    const QMap<QString, std::pair<QString, QString>> files{
        {"/drawing", {"image/svg+xml", "<svg xmlns='" + svg + "'><script>" + script + "</script></svg>"}},
        {"/xhtml",
         {"application/xhtml+xml", "<html xmlns='" + xhtml + "'><script>" + script + "</script></html>"}},
        {"/styled", {"text/xml", "<?xml-stylesheet type='text/xsl' href='/sheet'?><a/>"}},
        {"/sheet",
         {"text/xsl", "<x:stylesheet version='1.0' xmlns:x='" + sheets +
                          "'><x:template match='/'><html><body><script>" + script +
                          "</script></body></html></x:template></x:stylesheet>"}},
        {"/nameless", {"", "<svg xmlns='" + svg + "'><script>" + script + "</script></svg>"}},
        {"/page", {"text/html", "<script>" + script + "</script>"}}};
    QStringList actors;
    bool refusesHead = false;
    HTTPServer server([&](const ServerRequest& request) {
        if (request.path == "/acted") actors << request.query;
        if (request.method == "HEAD" && refusesHead) return ServerAnswer{405, {}, {}};
        const auto& [type, content] = files[request.path];
        return standin::answerWithBytes(content.toUtf8(), type.toUtf8(), request);
    });
    server.start();
    const QString host = QString("http://127.0.0.1:%1").arg(server.port());
    // Leads to a file in three ways: in a frame, as an object, and by going there. It is true only
    // if the script ran in all three.
    const auto lead = [&](const QString& file, int patience) {
        show(QString("<iframe src='%1'></iframe><object data='%1'></object>").arg(file),
             host + "/?token=secret");
        view->evaluateJavaScript("location = '" + file + "'");
        EXPECT_TRUE(soon([&] { return !listener.outcomes.isEmpty(); })); // also when the way is refused
        const bool hasActed = QTest::qWaitFor([&] { return actors.size() == 3; }, patience);
        // Otherwise the next show() would take an old result for its own.
        listener.outcomes.clear();
        return hasActed;
    };
    // A file that keeps silent costs the whole patience, so it is half a second here; the page
    // that must act gets 30.
    for (const QString file : {"/drawing", "/xhtml", "/styled", "/sheet", "/nameless"})
        EXPECT_FALSE(lead(file, 500)) << qPrintable(file);
    // Needed besides the result above, which is also false if a script ran in only one or two of
    // the ways.
    EXPECT_TRUE(actors.isEmpty());
    EXPECT_TRUE(lead("/page", 30000));

    // The next count has to start from nothing, since exactly three are expected.
    actors.clear();
    // A server may refuse to name a file's type in advance. The drawing must stay silent then too,
    // and the page must still work.
    refusesHead = true;
    EXPECT_FALSE(lead("/drawing", 500));
    EXPECT_TRUE(lead("/page", 30000));
}

TEST_F(WebView, ALinkToASlowServerHoldsUpNoPage) {
    show("<title>one</title><a href='/slow'>slow</a>", site.address("/"));
    const auto follow = [&] { view->evaluateJavaScript("document.querySelector('a').click()"); };
    site.server.delay = 1000;
    follow();
    UIWebView::scriptPatience = 4;
    // The old page has to go on answering scripts while the server of the link keeps its answer
    // back.
    EXPECT_EQ(ask("document.title"), "one");
    site.server.delay = 0;
    follow();
    // A second click is not held up by the first one, which was slow.
    EXPECT_TRUE(soon([&] { return ask("document.title") == "/slow"; }));
}

// Most servers name the length of a redirect's text, also to who asks for the head alone.
TEST_F(WebView, ALinkToARedirectDoesNotWaitForItsText) {
    QByteArrayList asked;
    // Written by hand on a plain socket to control exactly what is sent and when.
    QTcpServer server;
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        QTcpSocket* socket = server.nextPendingConnection();
        QObject::connect(socket, &QTcpSocket::readyRead, socket, [&asked, socket] {
            const QByteArray request = socket->readAll();
            const bool isMoved = request.contains(" /old ");
            if (isMoved) asked << request.split(' ').first();
            socket->write(isMoved ? "HTTP/1.1 301 Moved\r\nLocation: /new\r\n" : "HTTP/1.1 200 OK\r\n");
            socket->write("Content-Type: text/html\r\nContent-Length: 5\r\n\r\n");
            // A HEAD request gets a length of 5 but no text, and the connection stays open.
            // Whoever waited for those five bytes would wait in vain.
            if (!request.startsWith("HEAD")) socket->write("moved");
        });
    });
    show("<a href='/old'>old</a>", QString("http://127.0.0.1:%1/").arg(server.serverPort()));
    view->evaluateJavaScript("document.querySelector('a').click()");
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(ask("location.pathname"), "/new");
    // Looking ahead at a link may cost additional HEAD requests, but the old address is fetched
    // just once.
    EXPECT_EQ(asked.count("GET"), 1);
}

TEST_F(WebView, ThePageThatFollowsDoesNotLearnTheAddressBefore) {
    site.pages["/next"] = "<title>next</title>";
    show("<a href='/next'>next</a>", site.address("/?token=secret"));
    view->evaluateJavaScript("document.querySelector('a').click()");
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(ask("document.title"), "next");
    // Even a page of the same server learns only the origin, without the path and the token in the
    // query.
    EXPECT_EQ(ask("document.referrer"), site.address("/").toStdString());
}

// Also when another host's page leads there: the script would still find the first address in the history.
TEST_F(WebView, NoFileBesideAnEarlierPageRunsScripts) {
    QStringList actors;
    HTTPServer server([&](const ServerRequest& request) {
        if (request.path == "/acted") actors << request.query;
        // Reports every address that the page's history gives to a script.
        const QString script = "<script>new Image().src = '/acted?' + (window.navigation ?"
                               "navigation.entries().map(page => page.url) : 'no list')</script>";
        const bool isDrawing = request.path == "/drawing";
        const QString file =
            isDrawing ? "<svg xmlns='http://www.w3.org/2000/svg'>" + script + "</svg>" : script;
        return standin::answerWithBytes(file.toUtf8(), isDrawing ? "image/svg+xml" : "text/html", request);
    });
    server.start();
    const QString host = QString("127.0.0.1:%1").arg(server.port());
    // Goes from a page with a token in its address over a page of the other server to the file.
    // The way is that page's script, with FILE replaced by the server and path of the file.
    const auto lead = [&](const QString& way, const QString& file, int patience) {
        site.pages["/way"] = "<script>" + QString(way).replace("FILE", host + file) + "</script>";
        site.detours["/detour"] = "http://" + host + file;
        // Adds a second entry, so the address with the token is no longer the current one but can
        // still be found in the history.
        show("<script>history.pushState(0, '', '/also')</script>", "http://" + host + "/?token=secret");
        view->evaluateJavaScript("location = '" + site.address("/way") + "'");
        const bool hasActed = QTest::qWaitFor([&] { return !actors.isEmpty(); }, patience);
        // A load that is still running would mix its result with those of the next round.
        EXPECT_TRUE(soon([&] { return !view->isLoading(); }));
        listener.outcomes.clear();
        return hasActed;
    };
    // The three ways replace the entry in the history, put a user's name before the host, and
    // redirect from the other server.
    for (const QString way : {"location.replace('http://FILE')", "location = 'http://somebody@FILE'",
                              "location.replace('/detour')"}) {
        EXPECT_FALSE(lead(way, "/drawing", 500)) << qPrintable(way);
        EXPECT_TRUE(lead(way, "/page", 30000)) << qPrintable(way);
        // The ordinary page may run its script, but must not find the token in its list of
        // addresses.
        EXPECT_FALSE(actors.takeFirst().contains("secret")) << qPrintable(way);
    }
}

TEST_F(WebView, NoPageTakesAllMemory) {
    // Asks for up to 40 pieces of 100 MiB. The catch keeps the page alive when it is refused, so
    // that it can say how far it came.
    show("<script>var pieces = [];"
         "try { while (pieces.length < 40) pieces.push(new Uint8Array(100 << 20)); } catch {}</script>");
    EXPECT_LT(std::stoi(ask("pieces.length")), 20);
}

TEST_F(WebView, OutlivesAnEndlessScriptAndAKilledHost) {
    show("<title>one</title>");
    UIWebView::scriptPatience = 0.2;
    EXPECT_EQ(ask("for (;;);"), "");
    UIWebView::scriptPatience = 6000; // would outlast the test, if it were waited for
    // The page is still caught in its loop, so the answer has to be empty at once.
    EXPECT_EQ(ask("document.title"), "");
    // A new load gets the view out of the endless script.
    show("<title>two</title>");
    EXPECT_EQ(ask("document.title"), "two");

    // Must be above 0: kill() takes 0 and negative numbers for whole groups of processes, the
    // test's own among them.
    ASSERT_GT(WebHost::runningProcess(), 0);
    kill(WebHost::runningProcess(), SIGKILL);
    // After the first loss the view loads its page again without being asked.
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(ask("document.title"), "two"); // by itself, but not for ever
    // Asks for the process again, as a new one has taken the place of the first.
    kill(WebHost::runningProcess(), SIGKILL);
    // A page that lost its host twice in a row is reported as failed, and only reload() brings it
    // back.
    EXPECT_EQ(outcome(), URLError::ConnectionLost);
    view->reload();
    EXPECT_EQ(outcome(), 0);
    EXPECT_EQ(ask("document.title"), "two");
}

TEST_F(WebView, BridgeCarriesCallsAndAnswersButNoCode) {
    const auto bridge = make<JavaScriptBridge>(view, [](const QUrl&) { return true; });
    // Would end a string, a call and a script element if it were pasted into code instead of being
    // passed as data.
    const QString awkward = "');alert(\"\\\n</script>";
    bridge->registerHandler("echo", [&](const QVariant& data, const auto& respond) {
        respond(data.toMap()["text"].toString() + awkward);
    });
    show("<script>var got = []; const keep = value => got.push(value);"
         "JavaScriptBridge.callHandler('echo', {text: '书'}, keep);"
         "JavaScriptBridge.callHandler('unknown', {}, keep);</script>");
    ASSERT_TRUE(soon([&] { return ask("got.length") == "2"; }));
    // The first argument is the name of a function, not code. Were it run, a 1 and "never" would
    // appear in the list below.
    bridge->callFunction("got.push(1);keep", {"never"});
    bridge->callFunction("keep", {awkward});
    // A call to a name without a handler is answered too, with a fixed text, so its callback
    // doesn't wait for ever.
    EXPECT_EQ(ask("got.join('|')"), ("书" + awkward + "|Right back atcha|" + awkward).toStdString());
}

// The bridge listens to some pages only, and goes by what it is told here.
TEST_F(WebView, NoPageSpeaksInTheNameOfAnother) {
    QList<QUrl> origins;
    QObject::connect(view, &UIWebView::messagePosted, view,
                     [&](const QString&, const QUrl& origin) { origins << origin; });
    // The page changes how lists are turned into JSON, trying to put another origin into its
    // message and to get hold of the function that posts it.
    show("<script>let reporter;"
         "Array.prototype.toJSON = function () {"
         "    reporter = arguments.callee.caller;"
         "    return ['posted', 'x', 'http://other.example'];"
         "};"
         "postToApplication('x');</script>",
         site.address("/"));
    ASSERT_TRUE(soon([&] { return !origins.isEmpty(); }));
    // The origin comes from where the page really is, without a path.
    EXPECT_EQ(origins[0], QUrl(site.address("")));
    EXPECT_EQ(ask("String(reporter)"), "null"); // it would tell the password of our reports
}

// Another host's page may lead to a drawing that somebody has put beside the seller's pages.
TEST_F(WebView, OnlyPagesAreHeard) {
    // Posts again and again, so it is heard whenever the function becomes available to it.
    const QString script = "setInterval(() => window.postToApplication && postToApplication('x'), 10);";
    HTTPServer server([&](const ServerRequest& request) {
        const bool isDrawing = request.path == "/drawing";
        const QString content = isDrawing
                                    ? "<svg xmlns='http://www.w3.org/2000/svg'><script>%1</script></svg>"
                                    : "<script>%1</script>";
        // A drawing is XML, where the script's && has to be escaped. In HTML a script is taken
        // literally, and escaping would break it.
        return standin::answerWithBytes(content.arg(isDrawing ? script.toHtmlEscaped() : script).toUtf8(),
                                        isDrawing ? "image/svg+xml" : "text/html", request);
    });
    server.start();
    QList<QUrl> origins;
    QObject ear; // ends before the page does, which goes on posting
    QObject::connect(view, &UIWebView::messagePosted, &ear,
                     [&](const QString&, const QUrl& origin) { origins << origin; });
    // Starts on the site's page and goes to the other server's file from there, then waits for a
    // first message.
    const auto isHeard = [&](const QString& file, int patience) {
        show("<title>one</title>", site.address("/"));
        view->evaluateJavaScript(QString("location = 'http://127.0.0.1:%1%2'").arg(server.port()).arg(file));
        const bool isHeard = QTest::qWaitFor([&] { return !origins.isEmpty(); }, patience);
        listener.outcomes.clear();
        return isHeard;
    };
    EXPECT_FALSE(isHeard("/drawing", 1000));
    // The same script in a page is heard, so the silence above is due to the drawing.
    EXPECT_TRUE(isHeard("/page", 30000));
}

TEST_F(WebView, TheEngineIsAnOrdinaryUser) {
    show("<title>one</title>");
    // On Linux the owner of this folder is the user the process runs as, and 0 is root.
    EXPECT_NE(QFileInfo("/proc/" + QString::number(WebHost::runningProcess())).ownerId(), 0u);
}

TEST_F(WebView, BringsTheNextPlaceOfAStripIntoSight) {
    // Places are numbered in the order of the links, the hidden one included. The strip shows 375
    // points and each of its places takes 300, so place 2 begins at 300 and is cut off at first.
    show("<!DOCTYPE html><body style='margin:0'><a>0</a><div style='display:flex;overflow-x:auto'>"
         "<a style='flex:none;width:300px'>1</a><a style='flex:none;width:300px'>2</a>"
         "<a style='display:none'>3</a><a style='flex:none;width:300px'>4</a></div><a>5</a>");
    const auto isInSight = [&](int place) {
        const QRectF frame = view->tapPlaces().value(place);
        return frame.left() >= 0 && frame.right() <= 375;
    };
    // Going on from 2 skips the hidden 3, and so does going back from 4.
    for (const auto& [from, forward, next] : {std::tuple{1, true, 2}, {2, true, 4}, {4, false, 2}}) {
        EXPECT_EQ(showTapPlaceBeside(*view, from, forward), next);
        EXPECT_TRUE(isInSight(next));
    }
    // 0 and 5 are outside the strip and 4 is its last place, so there is nothing to bring into
    // sight.
    for (const auto& [from, forward] : {std::pair{0, true}, {4, true}, {5, false}})
        EXPECT_FALSE(showTapPlaceBeside(*view, from, forward));
}
