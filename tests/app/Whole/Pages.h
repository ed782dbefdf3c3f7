#pragma once

#include "platform/core/Object.h"

#include <QStringList>

class UIViewController;

// All pages of the application, by their links.
namespace Pages {
// Those that are written in its code and layouts, and also the pages that declare what they are opened with
// and to which no link is written.
QStringList all();

// A page that is only a part of another one, and the taps that show it there.
struct Part {
    const char *link, *opener;
    QStringList taps;
    QString closing; // a choice, when a tap beside it doesn't close it
};
const Part* part(const QString& link); // null for a page of its own
}
