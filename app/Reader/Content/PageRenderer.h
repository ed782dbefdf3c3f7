#pragma once

#include "app/Reader/Pages/ZQPageView.h"
#include "app/Reader/Pages/ZQRenderOperation.h"

// Has pages drawn on the render queue and puts them into their views. A render takes along what it needs and
// brings back what it has found, so pages and views change on the main thread only.
class PageRenderer : public QObject {
public:
    ~PageRenderer() override { cancelAll(); }

    QImage texture; // behind the pages asked for from now on
    std::function<void(ZQPageView*)> didRender;

    // The view has its kernel, and its page a book, a chapter and a number.
    void render(ZQPageView* view);
    void cancelAll(); // also those that are drawn and not shown yet

    static bool isPageViewLoaded(const ZQPageView* view) {
        return view && view->page()->endElementIndex >= 0;
    }

private:
    struct Request;
    struct Drawing;

    static Drawing draw(const Request& request, const Operation& operation);
    void show(const Request& request, const Drawing& drawing);

    QList<Ref<Operation>> renders; // until they are shown
};
