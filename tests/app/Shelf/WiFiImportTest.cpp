/*
 * Sends real HTTP requests to the server that the Wi-Fi import page starts on the loopback
 * address. A test that needs the server calls openPage() first, because the port is read there and
 * address() builds on it. send() adds the X-Requested-With header, while sendAs() leaves the
 * headers to the test. Results are checked from several sides: the status or JSON answer, the
 * texts on the screen, and what the shelf and the upload folder hold afterwards. Where something
 * must outlast the app, each run gets its own life() block.
 */
#include "app/Services/Reading/OpenBook.h"
#include "app/Shelf/WiFi/WiFiImportViewController.h"
#include "app/Shelf/WiFi/ZQHTTPConnection.h"
#include "platform/core/network/HTTPTransfer.h"
#include "tests/app/Shelf/Cloud.h"
#include "tests/app/support/Clicks.h"
#include "tests/app/support/WebHands.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QJsonDocument>
#include <QTcpServer>
#include <QTcpSocket>

namespace {
struct WiFiImport : Cloud {
    QTcpServer usualPorts[2]; // taken, so that each test gets a port of its own
    quint16 port = 0;

    void openPage() {
        // A failed listen() is ignored, as the port is then held by others or closed to this
        // process. On a second openPage() in the same test both are listening already and listen()
        // just returns false.
        usualPorts[0].listen(QHostAddress::LocalHost, 80);
        usualPorts[1].listen(QHostAddress::LocalHost, 8888);
        open("sb://BookShelf");
        tap("添加图书");
        tap("Wi-Fi传书");
        // Read anew each time: the port is known only once the page is on top with its server
        // running, and the next run of the app may get another one.
        port = top<WiFiImportViewController>().uploader->httpServerPort();
    }
    QString address(const QString& path) const { return QString("http://127.0.0.1:%1").arg(port) + path; }
    // The request is taken by value, so the added headers never reach the caller's copy. Callers
    // read result() or error() at once, so the task handed back has to have ended.
    static AsyncTask<HTTPResponse> sendAs(const HTTPHeaders& asker, HTTPRequest request) {
        request.headers.insert(asker);
        return ended(HTTPTransfer::start(request)->task());
    }
    static AsyncTask<HTTPResponse> send(const HTTPRequest& request) {
        return sendAs({{"X-Requested-With", "import.js"}}, request);
    }
    // A body that is no JSON gives a null document, and toInt() then falls back to 0. So checks
    // that expect a 0 pass -1 as the fallback, to tell a real 0 from a missing answer.
    QJsonDocument ask(const QString& action, const QString& name = "") const {
        const auto answer = send(HTTPRequest::get(address("/"), {{"action", action}, {"bookname", name}}));
        return QJsonDocument::fromJson(answer.result().body);
    }
    // Also true when the folder does not exist, which is just as good: nothing half received is
    // left.
    static bool leavesNothing() { return QDir(ZQHTTPConnection::uploadFolder()).isEmpty(); }
};
}

TEST_F(WiFiImport, ABrowserUploadsListsDownloadsAndDeletes) {
    // One round is 41 bytes in UTF-8 (10 for the first line, 31 for the second), so the text has
    // 369,000 bytes. The download has to return them unchanged and txtSize has to give the same
    // number.
    const QByteArray text = QString("第一章\n天地玄黄，宇宙洪荒。\n").repeated(9000).toUtf8();
    life([&] {
        openPage();
        const auto epub =
            standin::bookFile(seller.world().get("books", idOf("论语")), standin::Extent::Whole);
        EXPECT_TRUE(send(HTTPRequest::get(address("/"))).result().body.contains("import.js"));
        // The name of the text carries a whole Windows path. Only what follows the last backslash
        // may become the title, which is what the next run looks for on the shelf.
        EXPECT_TRUE(send(HTTPRequest::multipart(address("/"), {{"file", epub, "a.epub"},
                                                               {"file", pdf("1 0 0"), "b.pdf"},
                                                               {"file", text, "C:\\书\\千字 文.txt"}}))
                        .succeeded());
        see("已收到3本");
    });
    life([&] {
        open("sb://BookShelf");
        see("千字 文");
        openPage();
        EXPECT_EQ(ask("getbooklist")["filenum"].toInt(), 3);
        EXPECT_EQ(ask("beforeupload", "b.pdf")["status"].toInt(), 1);
        EXPECT_TRUE(send(HTTPRequest::get(address("/download/千字 文.txt"))).result().body == text);
        // The order counts: the first deletion answers 0, the second 1, because the book is gone
        // by then.
        EXPECT_EQ(ask("deletebook", "b.pdf")["status"].toInt(-1), 0);
        EXPECT_EQ(ask("deletebook", "b.pdf")["status"].toInt(), 1);
        see("已收到2本");
        goBack();
        // Leaving the page stops the server, so the same address now refuses the connection.
        EXPECT_EQ(send(HTTPRequest::get(address("/"))).error().code, URLError::NoConnection);

        // The counts describe the shelf after the deletion: b.pdf no longer counts, the text still
        // does.
        const QVariantMap counted = clicks("wifiImportBookCountSize").value(0);
        EXPECT_EQ(counted["txtCount"].toInt(), 1);
        EXPECT_EQ(counted["txtSize"].toInt(), text.size());
        EXPECT_EQ(counted["pdfCount"].toInt(), 0);
    });
}

TEST_F(WiFiImport, ItsPageWorksInABrowser) {
    openPage();
    const auto browser = make<UIWebView>(QRectF(0, 0, 375, 603));
    top<WiFiImportViewController>().view()->addSubview(browser);
    browser->loadRequest(HTTPRequest::get(address("/")));
    inPage::see("还没有传送过图书");
    // confirm is replaced so that no question of the page waits for an answer. The three files
    // stand for a text that is taken, an ending that is refused and a book whose content is
    // broken. The <b> in the first name has to appear as plain letters, not as markup.
    inPage::run("confirm = () => true;"
                "sendAll([new File(['天地玄黄'], '千字<b>文.txt'), new File(['x'], 'a.exe'), new File(['x'], "
                "'b.epub')])");
    inPage::see("千字<b>文.txt：传送成功");
    inPage::see("a.exe：只能传送 EPUB、PDF 和 TXT 格式的图书");
    inPage::see("b.epub：文件已损坏，无法打开");
    inPage::see("手机上已有1本");
    EXPECT_EQ(ids().filter("千字").size(), 1);
    EXPECT_TRUE(waitUntil([] { return inPage::run("byId('progress').hidden") == "true"; })); // rows rest then
    inPage::tap("删除");
    inPage::see("还没有传送过图书");
    EXPECT_EQ(ids().filter("千字").size(), 0);
}

// The browser that has it open also shows the pages of others, and sends what those ask for.
TEST_F(WiFiImport, NobodyElsesPageLearnsOrChangesAnything) {
    openPage();
    const auto upload = [&](const QString& name) {
        return HTTPRequest::multipart(address("/"), {{"file", "从前有座山。", name}});
    };
    ASSERT_TRUE(send(upload("a.txt")).succeeded());
    const QStringList before = ids();
    const QString own = "http://127.0.0.1:" + QString::number(port), ours = "X-Requested-With";
    // Each of these sets has to be refused: a foreign Origin, the Origin "null" even with the
    // script's header, a Host that is not this server, one that merely begins like its address,
    // and no header at all. The last is what a plain HTML form sends, as forms cannot add headers
    // of their own.
    for (const HTTPHeaders& foreign : {HTTPHeaders{{"Origin", "http://evil.example"}},
                                       {{"Origin", "null"}, {ours, "x"}},
                                       {{"Host", "evil.example"}, {ours, "x"}},
                                       {{"Host", "127.0.0.1.evil.example:80"}, {ours, "x"}},
                                       {}}) {
        EXPECT_EQ(sendAs(foreign, upload("b.txt")).error().code, 403);
        // Both name a book that exists, so a deletion that got through would show in the
        // comparison of ids() below.
        for (const char* action : {"getbooklist", "deletebook"})
            EXPECT_EQ(
                sendAs(foreign, HTTPRequest::get(address("/"), {{"action", action}, {"bookname", "a.txt"}}))
                    .error()
                    .code,
                403)
                << action;
    }
    EXPECT_EQ(sendAs({{"Host", "evil.example"}}, HTTPRequest::get(address("/download/a.txt"))).error().code,
              403);
    EXPECT_EQ(ids(), before);
    // The counterpart: the server's own address as Origin, with its port, is accepted together
    // with the header.
    EXPECT_TRUE(sendAs({{"Origin", own}, {ours, "x"}}, upload("b.txt")).succeeded());
    // localhost will do as Host, and the port named there need not be the one in use.
    EXPECT_TRUE(sendAs({{"Host", "localhost:8888"}}, HTTPRequest::get(address("/"))).succeeded());
}

TEST_F(WiFiImport, WhatIsBrokenOrNoBookLeavesNothing) {
    openPage();
    const QStringList before = ids();
    // 415 for three reasons: an ending that is not taken, an EPUB that is no archive, and a text
    // without content.
    for (const auto& [name, content] : {std::pair{"a.exe", "MZ"}, {"a.epub", "text"}, {"a.txt", ""}})
        EXPECT_EQ(send(HTTPRequest::multipart(address("/"), {{"file", content, name}})).error().code, 415)
            << name;
    // Half a book still begins like an EPUB, but a zip archive keeps its directory at the end, and
    // that is cut off here.
    QByteArray epub = standin::bookFile(seller.world().get("books", idOf("论语")), standin::Extent::Whole);
    epub.chop(epub.size() / 2);
    EXPECT_EQ(send(HTTPRequest::multipart(address("/"), {{"file", epub, "half.epub"}})).error().code, 415);

    // Each part alone would be accepted; it is the number of 51 that is refused.
    const QList<HTTPFormPart> tooMany(51, {"file", "从前有座山。", "a.txt"});
    EXPECT_EQ(send(HTTPRequest::multipart(address("/"), tooMany)).error().code, 413);

    // The last 1000 bytes include the closing boundary, so the form never comes to its end.
    HTTPRequest cut = HTTPRequest::multipart(address("/"), {{"file", QByteArray(200'000, 'a'), "a.txt"}});
    cut.body.chop(1000);
    EXPECT_EQ(send(cut).error().code, 400);

    // Content-Length promises 999,999 bytes and only some 199,000 follow, so the server goes on
    // waiting and the page shows the file as being received. The Content-Type comes from the
    // request above because it names the boundary that divides this body. What is written before
    // the connection stands is buffered and goes out once the event loop runs. The server learns
    // of the break later, hence the wait for the empty folder.
    QTcpSocket browser;
    browser.connectToHost(QHostAddress::LocalHost, port);
    browser.write("POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nX-Requested-With: x\r\nContent-Length: "
                  "999999\r\nContent-Type: " +
                  cut.headers["Content-Type"].toUtf8() + "\r\n\r\n" + cut.body);
    see("正在接收 a.txt");
    browser.abort();
    EXPECT_TRUE(waitUntil(leavesNothing));
    EXPECT_EQ(ids(), before);
}

TEST_F(WiFiImport, WhatTheEndBrokeOffIsGoneAtTheNextStart) {
    const QString upload = ZQHTTPConnection::uploadFolder() + "/AbCdEf",
                  copy = Sandbox::temporary() + "/copy";
    // The leavings are written after launch(), since a start clears these places. The second run
    // looks right after its launch and opens no page, so the start itself must have removed them.
    life([&] {
        launch();
        QDir().mkpath(upload);
        for (const QString& file : {upload + "/a.pdf", copy})
            EXPECT_TRUE(Files::writeAtomically(file, "a part"));
        kill();
    });
    life([&] {
        launch();
        EXPECT_TRUE(leavesNothing());
        EXPECT_FALSE(QFile::exists(copy));
    });
}

TEST_F(WiFiImport, EveryNameIsKeptOrRefused) {
    openPage();
    // 120 characters of three bytes make 360 bytes, more than the 255 that common file systems
    // allow for a name. It has to be shortened, so only the first 70 characters (210 bytes) are
    // looked for. Asking for the full name must still find the book.
    const QString longName = QString("永").repeated(120);
    const auto upload = [&](const QString& name) {
        return send(HTTPRequest::multipart(address("/"), {{"file", "从前有座山。", name}}));
    };
    EXPECT_TRUE(upload(longName + ".txt").succeeded());
    EXPECT_EQ(ids().filter(longName.left(70)).size(), 1);
    EXPECT_EQ(ask("beforeupload", longName + ".txt")["status"].toInt(), 1);
    // The line break written as %0A becomes a space and %22 a quotation mark.
    EXPECT_TRUE(upload("上%0A下%22.txt").succeeded()); // as browsers send it
    EXPECT_EQ(ids().filter("上 下\"").size(), 1);
    // A bare line break would split the header of the part in two. It is put in after the form has
    // been built, past whatever multipart() does to names.
    HTTPRequest broken = HTTPRequest::multipart(address("/"), {{"file", "从前有座山。", "NAME.txt"}});
    broken.body.replace("NAME", "a\r\nb");
    EXPECT_EQ(send(broken).error().code, 400);
}

TEST_F(WiFiImport, NoRequestLeavesItsFolder) {
    openPage();
    // The file lies one level above the folder of the texts, so a 404 for it means that it was
    // refused and not that it was missing.
    written(ZQSandbox::importedTxtBooksDirectory() + "/../secret.txt");
    // With %2F for the slash, ".." stays inside one segment of the path and is not resolved before
    // the request is sent.
    for (const char* path : {"/download/..%2Fsecret.txt", "/..%2FInfo.plist", "/download/"})
        EXPECT_EQ(send(HTTPRequest::get(address(path))).error().code, 404) << path;
    // An upload with such a name is accepted, but only its last part counts and the book lands in
    // the usual folder.
    EXPECT_TRUE(send(HTTPRequest::multipart(address("/"), {{"file", "text", "../../up.txt"}})).succeeded());
    EXPECT_TRUE(QFile::exists(ZQSandbox::importedTxtBooksDirectory() + "/up.txt"));
}

// Clocks stand still while they are read: whatever ends there has counted its work.
TEST_F(WiFiImport, HostileBooksOpenAndAreDeletedLikeOthers) {
    using engine::test::EpubBuilder;
    const auto times = [](int count, const char* text) {
        return QByteArray(text).repeated(count).toStdString();
    };
    const auto epub = [](EpubBuilder& book) { return QByteArray::fromStdString(book.archive()); };
    const auto withPage = [](const std::string& body) { return EpubBuilder().page("a.xhtml", body); };
    // Each book burdens another step of reading: half a million line breaks, a title of 3,000,000
    // bytes, a picture that claims a huge size, and a length nested 30,000 levels deep.
    EpubBuilder breaks = withPage(times(500'000, "<br/>")), title = withPage("<p>a</p>"),
                picture = withPage("<img src='a.gif'/>"), sums = withPage("<p class='a'>a</p>");
    title.metadata("<dc:title>" + times(1'000'000, "永") + "</dc:title>");
    picture.file("a.gif", "image/gif", "GIF89a\xff\xff\xff\xff\x70"); // 65,535 points high and wide
    sums.page("b.xhtml",
              "<p style='width:" + times(30'000, "calc(") + "1px" + times(30'000, ")") + "'>b</p>");
    // K -1 below selects Group 4 coding, where a single 1 bit repeats the row above. 10,000 bytes
    // are therefore 80,000 rows of 8,000,000 points each, on a page of 70 by 100.
    const QByteArray rows(10'000, '\xff'); // of a white fax: blanks for hundreds of gigabytes
    const QByteArray blanks = "%PDF-1.4\n1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj\n2 0 "
                              "obj<</Type/Pages/Count 1/Kids[3 0 R]>>endobj\n"
                              "3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 70 100]/Contents 4 0 R>>endobj\n"
                              "4 0 obj<</Filter/CCITTFaxDecode/DecodeParms<</K -1/Columns 8000000/BlackIs1 "
                              "true>>/Length 10000>>stream\n" +
                              rows + "\nendstream endobj\ntrailer<</Root 1 0 R/Size 5>>\n%%EOF";
    const QStringList names{"breaks.epub", "title.epub", "picture.epub", "sums.epub", "blanks.pdf"};
    life([&] {
        openPage();
        EXPECT_TRUE(send(HTTPRequest::multipart(address("/"), {{"file", epub(breaks), names[0]},
                                                               {"file", epub(title), names[1]},
                                                               {"file", epub(picture), names[2]},
                                                               {"file", epub(sums), names[3]},
                                                               {"file", blanks, names[4]}}))
                        .succeeded());
        see("已收到5本");
    });
    life([&] {
        open("sb://BookShelf");
        see("sums");
        for (const QString& name : names) {
            openBook(ZQShelfInterface::eBookFromShelf(name), nullptr);
            // The pointer turns null when the reader is destroyed. Waiting for that makes sure
            // that each book has been let go before the next one opens and before any is deleted.
            const QPointer<ZQBaseReaderViewController> reader = &top<ZQBaseReaderViewController>();
            settle();
            reader->close();
            EXPECT_TRUE(waitUntil([&] { return !reader; })) << name.toStdString();
        }
        openPage();
        for (const QString& name : names)
            EXPECT_EQ(ask("deletebook", name)["status"].toInt(-1), 0) << name.toStdString();
        EXPECT_EQ(ask("getbooklist")["filenum"].toInt(-1), 0);
    });
}
