#pragma once

#include "platform/ui/web/UIWebView.h"

// Under an author's name stands only what that author wrote: a link that is tapped in a body opens on a page
// of its own. Answers whether the body itself may go where it asks.
bool staysInBody(UIWebView& body, const HTTPRequest& request, UIWebViewNavigationType type);
