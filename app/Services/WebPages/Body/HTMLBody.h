#pragma once

#include <QString>

#include <optional>

class UIWebView;

// Makes a page of the HTML that a post, an article or an activity has as its body: in the application's
// face, as wide as the view, where nothing is wider.
struct HTMLBody {
    QString fontFile = "FZLTHK.TTF";
    QString localFont; // an installed face that is tried first
    QString script;    // runs when the content is there

    QString pageOf(const QString& content) const;
    // Also when the view is higher. Nothing while a long text is still laid out: `UIWebView::laidOut` comes
    // again then.
    static std::optional<double> heightIn(UIWebView& view);

    // A script that gives the elements of a selector the face and a size and colour, and the body its
    // margins.
    static QString scriptStyling(const QString& selector, const QString& fontSize, const QString& color);
};
