#pragma once

#include "platform/core/Object.h"

#include <QImage>
#include <QStringList>

// What somebody finds on a page: each text once, with what its button allows. Pictures have no texts.
struct Look {
    QStringList lines;
    QImage picture;

    static Look atScreen();
    static Look atPage(); // also what lies below; it may load more when it has been scrolled

    // What stands on the open page alone ("- "), and what both new ones have and it lacks ("+ "). What
    // differs between two new pages as well, such as random recommendations, doesn't count.
    QStringList differences(const Look& anew, const Look& again) const;
};
