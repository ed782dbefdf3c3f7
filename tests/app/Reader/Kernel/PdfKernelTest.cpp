/*
 * Writes small PDF files by hand and checks what the kernel makes of them: contents, sizes,
 * selected text, drawn pages, errors and covers. The builders at the top return whole files as
 * strings, which the tests write to disk and open through ZQPdfKernel. Drawing depends on other
 * processes, and two tests kill or stop these to see how the kernel goes on. Passing an Operation
 * to imageOfPageNumber changes the outcome for a page that can't be drawn: with it the image
 * carries ink, without it the image is null.
 */
#include "app/Services/Library/Covers/ZQImportBookCoverFetchManager.h"
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "tests/app/Reader/Kernel/Books.h"
#include "tests/app/support/FileHosts.h"

#include <QElapsedTimer>
#include <QProcess>

#include <csignal>
#include <future>

namespace {

std::string object(int number, const std::string& content) {
    return std::to_string(number) + " 0 obj\n" + content + "\nendobj\n";
}

// Pages of 600 × 800 with their number on them, and contents three levels deep and one more.
// Without a table of its objects, which readers then look for themselves.
std::string document(int pages, const std::string& drawing = {}) {
    std::string kids, body;
    for (int i = 0; i < pages; ++i) {
        // Page i is object 20 + 2i and its contents the object after it, so page 2 is 24 with its
        // contents in 25. The numbers below 20 stay free for the fixed objects, and 40 pages would
        // reach 99, the last number under the trailer's Size of 100.
        const int page = 20 + 2 * i;
        kids += std::to_string(page) + " 0 R ";
        // The baselines lie 700 and 600 above the bottom of a page 800 high, so 100 and 200 below
        // its top.
        const std::string text = "BT /F 40 Tf 100 700 Td (Page number " + std::to_string(i) +
                                 ") Tj 0 -100 Td "
                                 "(Second line) Tj ET " +
                                 drawing;
        body += object(page, "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Contents " +
                                 std::to_string(page + 1) + " 0 R/Resources<</Font<</F 3 0 R>>>>>>");
        body += object(page + 1,
                       "<</Length " + std::to_string(text.size()) + ">>stream\n" + text + "\nendstream");
    }
    // The destination names the page's object directly. A document of fewer than three pages thus
    // keeps entries that point at objects it doesn't have.
    const auto entry = [](const std::string& title, int page, const std::string& more) {
        return "<</Title(" + title + ")/Parent 4 0 R/Dest[" + std::to_string(20 + 2 * page) + " 0 R/Fit]" +
               more + ">>";
    };
    return "%PDF-1.4\n" + object(1, "<</Type/Catalog/Pages 2 0 R/Outlines 4 0 R>>") +
           object(2, "<</Type/Pages/Count " + std::to_string(pages) + "/Kids[" + kids + "]>>") +
           object(3, "<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>") +
           object(4, "<</Type/Outlines/First 5 0 R/Last 9 0 R>>") +
           object(5, entry("One", 0, "/Next 9 0 R/First 6 0 R/Last 6 0 R")) +
           object(6, entry("Deeper", 1, "/First 7 0 R/Last 7 0 R")) +
           object(7, entry("Deepest", 1, "/First 8 0 R/Last 8 0 R")) + object(8, entry("Too deep", 1, "")) +
           object(9, entry("Two", 2, "/Prev 5 0 R")) + body + "trailer<</Root 1 0 R/Size 100>>\n%%EOF";
}

// A page that draws ten forms, each of which draws ten others, and so on: more than anybody can wait for.
std::string endlessDocument() {
    std::string forms;
    // Form 10 draws form 11 ten times, and so on down to form 19, which fills a rectangle: nine
    // steps of ten make 10^9 rectangles. The resources of form 19 name a form 20 that doesn't
    // exist, but its drawing doesn't use it.
    for (int form = 10; form < 20; ++form) {
        const std::string next = std::to_string(form + 1) + " 0 R";
        const std::string drawing =
            form == 19 ? "0 0 9 9 re f" : "/X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do";
        forms += object(form, "<</Type/XObject/Subtype/Form/BBox[0 0 600 800]/Resources<</XObject<</X " +
                                  next + ">>>>/Length " + std::to_string(drawing.size()) + ">>stream\n" +
                                  drawing + "\nendstream");
    }
    return "%PDF-1.4\n" + object(1, "<</Type/Catalog/Pages 2 0 R>>") +
           object(2, "<</Type/Pages/Count 1/Kids[3 0 R]>>") +
           object(3, "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Contents 4 0 R/Resources<</XObject<</X "
                     "10 0 R>>>>>>") +
           object(4, "<</Length 5>>stream\n/X Do\nendstream") + forms +
           "trailer<</Root 1 0 R/Size 100>>\n%%EOF";
}

// A black picture over half of the page; its file has the bytes of a small one.
std::string documentWithPicture(int side) {
    // The file carries 100 zero bytes of picture data, black in DeviceGray. That fills a side of
    // 10 exactly, while a side of 20000 claims 400,000,000 bytes. The matrix stretches the picture
    // to 300 × 800, the left half of the page.
    const std::string length = std::to_string(side);
    return "%PDF-1.4\n" + object(1, "<</Type/Catalog/Pages 2 0 R>>") +
           object(2, "<</Type/Pages/Count 1/Kids[3 0 R]>>") +
           object(3, "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Contents 4 0 R/Resources<</XObject<</X "
                     "5 0 R>>>>>>") +
           object(4, "<</Length 25>>stream\n300 0 0 800 0 0 cm /X Do \nendstream") +
           object(5, "<</Type/XObject/Subtype/Image/ColorSpace/DeviceGray/BitsPerComponent 8/Width " +
                         length + "/Height " + length + "/Length 100>>stream\n" + std::string(100, '\0') +
                         "\nendstream") +
           "trailer<</Root 1 0 R/Size 100>>\n%%EOF";
}

struct PdfKernelTest : Books {
    // The same document behind a password.
    QString writeLocked() const {
        // Needs the mutool program on the path; it reads the plain file and writes an encrypted
        // copy beside it.
        const QString path = write("plain.pdf", document(3));
        const QString locked = path + ".locked.pdf";
        QProcess::execute("mutool", {"clean", "-E", "aes-256", "-U", "open", path, locked});
        return locked;
    }
};

TEST_F(PdfKernelTest, OpensDrawsAndListsItsContents) {
    const auto kernel = open<ZQPdfKernel>("book.pdf", document(3));
    EXPECT_EQ(kernel->totalPageNumber(), 3);
    QStringList contents;
    for (const auto& entry : kernel->outlines())
        contents << QStringLiteral("%1 %2 %3 %4")
                        .arg(entry->text)
                        .arg(entry->level)
                        .arg(entry->startPageCount)
                        .arg(entry->parentIndex);
    // An entry reads text, level, first page and the index of its parent in this flat list. "Too
    // deep" sits on a fourth level and is left out.
    EXPECT_EQ(contents.join(','), "One 0 0 -1,Deeper 1 1 0,Deepest 2 1 1,Two 0 2 -1");
    EXPECT_EQ(kernel->outlineIdWhichContainsPageNumber(0), 0);
    // Entries 1 and 2 both start on page 1; the later, deeper one is the answer.
    EXPECT_EQ(kernel->outlineIdWhichContainsPageNumber(1), 2);
    EXPECT_EQ(kernel->outlineIdWhichContainsPageNumber(-1), ZQKernel::NotFound);
    EXPECT_EQ(kernel->pageCountInChapterNumber(0), ZQKernel::NotFound);

    // The fraction of the box is dropped before scaling: 1080 × 2 = 2160 wide is 3.6 times the
    // page, which gives 800 × 3.6 = 2880 high.
    EXPECT_EQ(kernel->fitPageNumber(0, QSizeF(1080.9, 1920.7), 2), QSize(2160, 2880));
    const QImage page = kernel->imageOfPageNumber(1, QSizeF(600, 800), 1);
    EXPECT_EQ(page.size(), QSize(600, 800));
    EXPECT_EQ(page.pixelColor(0, 0), QColor(Qt::white));
    EXPECT_TRUE(hasInk(page));
    EXPECT_TRUE(kernel->imageOfPageNumber(3, QSizeF(600, 800), 1).isNull());
    // Heights count from the top of the page here, so this box takes in both baselines, at 100 and
    // 200.
    EXPECT_EQ(kernel->selectContentOnPageStartPoint(QPointF(0, 50), QPointF(600, 300)),
              "Page number 1\nSecond line\n");
    // A flat drag just above the second baseline picks the one word it passes over, though the
    // line goes on.
    EXPECT_EQ(kernel->selectContentOnPageStartPoint(QPointF(0, 195), QPointF(230, 195)), "Second\n");
}

TEST_F(PdfKernelTest, TakesFontsFromItsFolder) {
    // The resource path belongs to the class, not to one kernel, so it is put back at the end of
    // each round. Otherwise the second name would take its usual image from the test's folder.
    const QString usualFolder = ZQPdfKernel::resourcePath();
    for (const char* name : {"Helvetica", "Arial"}) {
        std::string content = document(1);
        // The new name may be shorter; with no table of offsets in the file nothing else has to be
        // adjusted.
        content.replace(content.find("Helvetica"), strlen("Helvetica"), name);
        const QString path = write("book.pdf", content);
        const QImage usual = open<ZQPdfKernel>(path)->imageOfPageNumber(0, QSizeF(600, 800), 1);

        // Another typeface under the name of this font file makes its use visible in the drawn
        // page.
        write("resources/fonts/NimbusSanL-Regu.cff",
              Files::read("/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf")->toStdString());
        ZQPdfKernel::setResourcePath(QString::fromStdString(folder.path()));
        EXPECT_NE(open<ZQPdfKernel>(path)->imageOfPageNumber(0, QSizeF(600, 800), 1), usual) << name;
        ZQPdfKernel::setResourcePath(usualFolder);
    }
}

TEST_F(PdfKernelTest, FitsPagesIntoBoxes) {
    struct Case {
        QSizeF page, box;
        QSize fitted;
    };
    // The smaller of the two ratios decides: for 600 × 800 in 1920 × 1080 these are 3.2 and 1.35,
    // which gives 810 × 1080.
    for (const Case& c :
         {Case{{600, 800}, {1080, 1920}, {1080, 1440}}, Case{{600, 800}, {1920, 1080}, {810, 1080}},
          Case{{800, 600}, {400, 400}, {400, 300}}})
        EXPECT_EQ(ZQPdfKernel::fitPageSize(c.page, c.box, 1), c.fitted);
}

TEST_F(PdfKernelTest, SaysWhyADocumentDoesntOpen) {
    const auto kernel = make<ZQPdfKernel>();
    const QString locked = writeLocked(), damaged = write("damaged.pdf", "%PDF-1.4\nnothing more");
    // One kernel meets the failures in turn, twice, so the need for a password noted for the
    // locked file has to be gone after the damaged one, and has to come back in the second round.
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(kernel->loadDocumentWithFilePath(locked));
        EXPECT_TRUE(kernel->isNeedPassword());
        EXPECT_FALSE(kernel->loadDocumentWithFilePath(damaged));
        EXPECT_FALSE(kernel->isNeedPassword());
        EXPECT_FALSE(kernel->loadDocumentWithFilePath(QString::fromStdString(folder.path())));
    }
    EXPECT_EQ(kernel->totalPageNumber(), 0);
    EXPECT_TRUE(kernel->imageOfPageNumber(0).isNull());
    // The failed attempts must not keep the same kernel from opening a good file.
    EXPECT_TRUE(kernel->loadDocumentWithFilePath(write("good.pdf", document(12))));
    for (int i = 0; i < 12; ++i)
        EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(i, QSizeF(60, 80), 1)));
}

TEST_F(PdfKernelTest, SaysSoOnThePagesThatAFileCutShortHasLost) {
    // Page 1 is object 22 and its contents are 23. Cutting before 23 also takes the objects of
    // pages 2 and 3 and the trailer, yet the count of 4 survives because it stands in object 2,
    // near the start.
    std::string file = document(4);
    // One page without its contents, another lost with them.
    file.resize(file.find("\n23 0 obj") + 1);
    const auto kernel = open<ZQPdfKernel>("cut.pdf", file);
    ASSERT_EQ(kernel->totalPageNumber(), 4);
    const Operation reader;
    for (const int page : {1, 2, 3})
        EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(page, QSizeF(600, 800), 1, &reader))) << page;
    std::string blank = document(1);
    const size_t text = blank.find("BT /F");
    // Spaces replace the text one for one, so the stated length of the stream stays right. A page
    // that is really empty must come out without ink, unlike the damaged ones above.
    blank.replace(text, blank.find("endstream") - text, blank.find("endstream") - text, ' ');
    const auto empty = open<ZQPdfKernel>("blank.pdf", blank);
    EXPECT_FALSE(hasInk(empty->imageOfPageNumber(0, QSizeF(600, 800), 1, &reader)));
}

TEST_F(PdfKernelTest, LeavesOutPicturesThatClaimAHugeSize) {
    const auto drawn = [&](int side, const Operation* reader) {
        return open<ZQPdfKernel>(std::to_string(side) + ".pdf", documentWithPicture(side))
            ->imageOfPageNumber(0, QSizeF(60, 80), 1, reader);
    };
    const Operation reader;
    // The files for 10 and 20000 are almost equally long, so what differs is the size that the
    // picture claims.
    EXPECT_TRUE(hasInk(drawn(10, nullptr)));
    EXPECT_TRUE(drawn(20000, nullptr).isNull());
    EXPECT_TRUE(hasInk(drawn(20000, &reader))) << "who reads is told so";
}

TEST_F(PdfKernelTest, AnEndlessPageIsGivenUpOnceAndTheOthersStay) {
    std::string file = endlessDocument();
    // Adds an empty page as object 30, a number clear of forms 10 to 19. It shows that giving up
    // on page 0 doesn't mark the whole document.
    file.replace(file.find("Count 1/Kids[3 0 R]"), strlen("Count 1/Kids[3 0 R]"),
                 "Count 2/Kids[3 0 R 30 0 R]");
    file.insert(file.find("trailer"), object(30, "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]>>"));
    const auto kernel = open<ZQPdfKernel>("endless.pdf", file);
    const Operation reader;
    const auto saysSo = [&](int page) {
        return hasInk(kernel->imageOfPageNumber(page, QSizeF(600, 800), 1, &reader));
    };
    QElapsedTimer time;
    time.start();
    EXPECT_TRUE(saysSo(0));
    // restart returns the time that passed until the first attempt was given up. The next one must
    // take less than half of it, so the kernel has to remember the page instead of trying again.
    const qint64 patience = time.restart();
    EXPECT_TRUE(saysSo(0));
    EXPECT_LT(time.elapsed(), patience / 2);
    EXPECT_FALSE(saysSo(1));

    // A new kernel on the same file must know about the page too, so the memory reaches beyond one
    // kernel object. The timer restarts after loading, which keeps the opening out of the measure.
    const auto nextStart = make<ZQPdfKernel>();
    EXPECT_TRUE(nextStart->loadDocumentWithFilePath(kernel->documentPath()));
    time.restart();
    EXPECT_TRUE(nextStart->imageOfPageNumber(0, QSizeF(600, 800), 1).isNull());
    EXPECT_LT(time.elapsed(), patience / 2);
    EXPECT_EQ(nextStart->fitPageNumber(0, QSizeF(600, 800), 1), QSize(600, 800));
}

TEST_F(PdfKernelTest, AnotherProgramTakesThePlaceOfOneThatWasKilled) {
    const auto kernel = open<ZQPdfKernel>("book.pdf", document(2));
    const auto drawn = [&](int page) { return kernel->imageOfPageNumber(page, QSizeF(60, 80), 1); };
    const QImage first = drawn(0), second = drawn(1);
    settle(); // the next one has started, too
    for (const qint64 host : runningFileHosts())
        ::kill(pid_t(host), SIGKILL);
    // Waits until the killed processes have left the list, so that the next drawing can't meet one
    // on its way out.
    EXPECT_TRUE(waitUntil([] { return runningFileHosts().isEmpty(); }));
    EXPECT_EQ(drawn(0), first);
    EXPECT_EQ(drawn(1), second);
}

TEST_F(PdfKernelTest, AProgramThatStandsStillIsntWaitedFor) {
    // A stopped process still exists, so unlike a killed one it shows only by the time it takes to
    // answer.
    FileHost::patientSeconds = 1;
    const auto kernel = open<ZQPdfKernel>("book.pdf", document(2));
    const auto drawn = [&](int page) { return kernel->imageOfPageNumber(page, QSizeF(60, 80), 1); };
    const QImage second = drawn(1);
    settle();
    for (const qint64 host : runningFileHosts()) // also the one that would take its place
        ::kill(pid_t(host), SIGSTOP);
    // Page 0 is first asked for while the processes stand still and comes back null. Page 1, drawn
    // before, must still give the same image afterwards.
    EXPECT_TRUE(drawn(0).isNull());
    EXPECT_EQ(drawn(1), second);
}

TEST_F(PdfKernelTest, ANoteWithoutALookOfItsOwnIsWrittenOut) {
    // The annotation has no appearance stream, just its text with a default font and colour, and
    // the page has no contents. Whatever ink appears was therefore made from the note.
    const std::string file =
        "%PDF-1.4\n" + object(1, "<</Type/Catalog/Pages 2 0 R>>") +
        object(2, "<</Type/Pages/Count 1/Kids[3 0 R]>>") +
        object(3, "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Annots[4 0 R]>>") +
        object(4, "<</Type/Annot/Subtype/FreeText/Rect[50 50 500 700]/F 4/DA(/Helv 40 Tf "
                  "0 g)/Contents(A note)>>") +
        "trailer<</Root 1 0 R/Size 5>>\n%%EOF";
    EXPECT_TRUE(hasInk(open<ZQPdfKernel>("note.pdf", file)->imageOfPageNumber(0, QSizeF(600, 800), 1)));
}

TEST_F(PdfKernelTest, ACoverIsDrawnOnceAndGoesWithItsBook) {
    const QString path = ZQSandbox::importedPDFBooksDirectory() + "/a.pdf";
    const auto cover = [] { return ZQImportBookCoverFetchManager::fetchPDFCoverImage("a.pdf", {60, 80}); };
    // The first round removes the book, the second puts another one under the same name.
    for (const bool isReplaced : {false, true}) {
        Files::writeAtomically(path, QByteArray::fromStdString(endlessDocument()));
        const auto endless = cover();
        withoutWaiting([&] {
            // While the first cover is in the works, a second request gets the same one back
            // rather than a drawing of its own.
            EXPECT_EQ(cover(), endless);
            QFile::remove(path);
            if (isReplaced) Files::writeAtomically(path, QByteArray::fromStdString(document(1)));
            const auto next = cover();
            // The drawing for the removed book must end in failure, and the later request has its
            // own result: false without a file, true for the new book.
            EXPECT_FALSE(ended(endless).result());
            EXPECT_EQ(ended(next).result(), isReplaced);
        });
    }
}

TEST_F(PdfKernelTest, ADrawingCanBeCancelled) {
    PDFDocument::usualSeconds = 60;
    std::string strokes;
    for (int i = 0; i < 20000; ++i)
        strokes += "0 0 m 600 800 l S ";
    const auto kernel = open<ZQPdfKernel>("heavy.pdf", document(1, strokes));
    const QImage small = kernel->imageOfPageNumber(0, QSizeF(30, 40), 1);
    const auto drawing =
        std::async(std::launch::async, [&] { kernel->imageOfPageNumber(0, QSizeF(3000, 4000), 1); });
    // A cancel that comes before the drawing has begun is lost, since it has no lasting effect. It
    // is therefore repeated about every 5 milliseconds until the drawing returns.
    while (drawing.wait_for(std::chrono::milliseconds(5)) != std::future_status::ready)
        kernel->cancel();
    EXPECT_EQ(kernel->imageOfPageNumber(0, QSizeF(30, 40), 1), small) << "a cancel has no lasting effect";
}

}
