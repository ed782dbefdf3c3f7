#pragma once

#include <QString>

class UIWebView;

// Makes a page of the HTML that a post, an article or an activity has as its body: in the application's
// face, as wide as the view, where nothing is wider.
struct HTMLBody {
    QString fontFile = "FZLTHK.TTF";
    QString localFont; // an installed face that is tried first
    QString script;    // runs when the content is there

    QString pageOf(const QString& content) const;
    static double heightIn(UIWebView& view); // also when the view is higher

    // A script that gives the elements of a selector the face and a size and colour, and the body its
    // margins.
    static QString scriptStyling(const QString& selector, const QString& fontSize, const QString& color);
};
