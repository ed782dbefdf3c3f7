/*
 * Maps an opening's source to its word; a source without its own case counts as the shelf.
 */
#include "app/Services/Reading/ReaderClicks.h"

#include "app/Services/Reading/ZQBaseReaderViewController.h"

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
