#pragma once

// What the application asks pdfhost, and its answer. The first question, whichever it is, brings the file
// along.
struct PDFCall {
    enum Kind { CountPages, MeasurePage, DrawPage, SelectText, ReadContents };
    enum Result { Done, Lost, NeedsPassword, Damaged };

    Kind kind;
    Result result;
    int page;          // or how many there are
    int width, height; // of the page's picture
    float fromX, fromY, toX, toY;
    int depth;  // of the contents
    int length; // of the text behind the page, or of the contents as QDataStream reads them
    char password[128];
};
