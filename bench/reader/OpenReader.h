#pragma once

#include "app/Reader/Pages/ZQContentScrollView.h"
#include "app/Reader/Pages/ZQPageView.h"

// A book on the application's screen that was never laid out, opened as from outside and closed at the end.
class OpenReader {
public:
    explicit OpenReader(const QString& path); // returns when a frame has shown the first page
    ~OpenReader();

    ZQContentScrollView& pages() const { return *scroller; }
    ZQKernel& kernel() const;
    static bool isDrawn(const UIView* page);

    // Lets the application work, and draws its frames. Ends the program when it never comes true.
    static void runUntil(const std::function<bool()>& condition);
    void waitForCount() const;
    static void waitForRest();

private:
    Ref<ZQContentScrollView> scroller;
};
