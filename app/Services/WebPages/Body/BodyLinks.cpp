/*
 * Lets a body load its own content, but sends a tapped web link to a page of its own and drops
 * clicks without a tap.
 */
#include "app/Services/WebPages/Body/BodyLinks.h"

#include "app/Links/WebPage.h"
#include "platform/core/Queue.h"

bool staysInBody(UIWebView& body, const HTTPRequest& request, UIWebViewNavigationType type) {
    if (type != UIWebViewNavigationType::LinkClicked || !request.url.scheme().startsWith("http")) return true;
    if (!body.takeTap()) return false; // a script has clicked it
    // It answers no script before it knows.
    mainQueue(&body, [&body, address = request.url.toString(QUrl::FullyEncoded)] {
        // The tapped link has the focus, so its text becomes the title, or nothing if none is
        // found.
        const QString words = "document.activeElement.closest('a')?.textContent ?? ''";
        openWebPage({.title = body.stringByEvaluatingJavaScript(words), .address = address});
    });
    return false;
}
