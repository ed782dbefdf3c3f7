/*
 * Fixtures for reading files of one's own. OwnBook writes the bytes into a temporary folder and
 * opens the file from outside; PdfReading and Listening add a generated PDF or epub and short ways
 * to the reader's parts. Their reader() looks up the controller on top at each call, so it serves
 * only while that reader is in front.
 */
#pragma once

#include "app/Reader/PDF/PDFBars.h"
#include "app/Reader/PDF/ZQPDFContentController.h"
#include "app/Reader/PDF/ZQPDFViewController.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "tests/app/PDFAndSpeech/SamplePdf.h"
#include "tests/app/support/AppTest.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

// A file of the person's own, which they open from outside; after that it stands on the shelf.
struct OwnBook : AppTest {
    // Points at mid-height on a screen 375 wide.
    static constexpr QPointF leftSide{50, 330}, middle{187, 330}, rightSide{330, 330};

    engine::test::TemporaryFolder folder;

    QString write(const std::string& name, const std::string& file) {
        return QString::fromStdString(folder.write(name, file));
    }
    void bring(const std::string& name, const std::string& file) { openFromOutside(write(name, file)); }
};

struct PdfReading : OwnBook {
    void bringPdf(int pages = 101, bool hasContents = true) {
        bring("River.pdf", samplePdf(pages, hasContents).toStdString());
        // Called only to make sure that the PDF reader has come up.
        top<ZQPDFViewController>();
    }
    static ZQPDFViewController& reader() { return top<ZQPDFViewController>(); }
    static PDFPageView& page() { return *reader().contentController->currentPageView(); }
    static void tapOnce(const QPointF& point) { // and no second tap follows
        tap(point);
        // Long enough for the tap to count as a single one and take effect.
        pass(1);
    }
};

struct Listening : OwnBook {
    // Each chapter has a heading and its paragraphs, the same sentences after their number.
    static std::string epub(const std::string& sentences, int chapters, int paragraphs,
                            const std::string& metadata = {}) {
        // epub(chinese, 2, 7) gives two chapters of a heading and seven paragraphs, 16 pieces for
        // the voice in all.
        engine::test::EpubBuilder book;
        for (int chapter = 1; chapter <= chapters; ++chapter) {
            std::string body = "<h2>" + std::to_string(chapter) + "</h2>";
            for (int i = 1; i <= paragraphs; ++i)
                body += "<p>" + std::to_string(i) + " " + sentences + "</p>";
            book.page(std::to_string(chapter) + ".xhtml", body);
        }
        return book.metadata(metadata).archive();
    }
    inline static const std::string chinese =
        "江水在夜里涨了起来，月亮从海上升起，照着两岸的花林。船上的人都睡了，"
        "只有他还坐在船头，听着水声。";

    static ZQReaderViewController& reader() { return top<ZQReaderViewController>(); }
    static ZQEpubContentViewController& content() { return *reader().contentViewController; }
    static void listen() {
        reader();
        // A tap in the middle also hides the bars, so it is made only when the button isn't in
        // sight yet.
        if (!isInSight("听书")) tap(middle);
        tap("听书");
    }
};
