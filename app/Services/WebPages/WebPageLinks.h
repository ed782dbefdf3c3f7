#pragma once

class JavaScriptBridge;

// What a web page may ask for that does not concern the page itself: other screens, and a toast.
namespace WebPageLinks {
void registerWith(JavaScriptBridge& bridge);

void openVipPage();
}
