/*
 * Draws the PDF reader's bars, contents and zoomed page, the empty contents of a PDF that has
 * none, and the bars over a voice paused with its timer set.
 */
#include "tests/app/support/Tour.h"
#include "tests/app/PDFAndSpeech/OwnBook.h"

TOUR_STOP_F(PdfReading, ZQPDFViewController) {
    bringPdf();
    tapOnce(middle);
    tap("亮度");
    draw();
    tap("目录");
    draw("contents");
    tap("Part 3");
    doubleTap(QPointF(100, 200));
    draw("zoomed");
}

TOUR_STOP_F(PdfReading, ZQPDFOutlinesViewController) {
    bringPdf(1, false);
    tapOnce(middle);
    tap("目录");
    see("此书没有找到目录");
    draw("empty");
}

TOUR_STOP_F(Listening, ZQTTSControlToolBar) {
    bring("春江夜话.epub", epub(chinese, 2, 12));
    listen();
    pass(5);
    tap(middle);
    tap("15分");
}
