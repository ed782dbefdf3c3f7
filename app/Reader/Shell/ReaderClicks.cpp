/*
 * Turns the place a book was opened from into a fixed word; a value without its own case gives
 * "shelf".
 */
#include "app/Reader/Shell/ReaderClicks.h"

#include "app/Reader/Shell/ZQBaseReaderViewController.h"

QString clickValueOfSource(int from) {
    switch (from) {
    case ZQBaseReaderViewController::FromComment:
        return "comment";
    case ZQBaseReaderViewController::FromItemPage:
        return "itemPage";
    default:
        return "shelf";
    }
}
