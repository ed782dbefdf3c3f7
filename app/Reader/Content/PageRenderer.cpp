/*
 * Draws pages away from the main thread in three steps: render() copies what the drawing needs
 * into a Request, draw() asks the kernel on the render queue, and show() writes the result into
 * page and view on the main queue. The list of renders is touched on the main thread only, so
 * cancelling there also stops a drawing that is finished and still waits to be shown.
 */
#include "app/Reader/Content/PageRenderer.h"

#include "app/Reader/Overlays/OverlayContent.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"

// Holds its own references and numbers, so that the drawing never reads a page that the main
// thread may be changing.
struct PageRenderer::Request {
    Ref<ZQPageView> view;
    Ref<ZQKernel> kernel;
    Ref<ZQOutline> chapter;
    int chapterNumber = 0;
    int pageNumber = 0;
    int galleryImageIndex = 0;
    QImage texture;
    OverlayContent::Extent overlays = OverlayContent::Everything;
};

// The indexes start at -1, which stands for a page on which no element was found.
struct PageRenderer::Drawing {
    QImage image;
    int startElementIndex = -1;
    int endElementIndex = -1;
    engine::PicturePart picturePart;
    int pageType = 0;
    OverlayContent overlays;
};

void PageRenderer::render(ZQPageView* view) {
    const ZQBookPage& page = *view->page();
    const Request request{view,
                          view->kernel.data(),
                          page.outline,
                          view->kernel->positionInOutlines(page.outline->outlineIndex),
                          page.pageNumber,
                          page.galleryImageIndex,
                          texture,
                          isPageViewLoaded(view) ? OverlayContent::OnlyAnswerCovers
                                                 : OverlayContent::Everything};
    // A view that already has an image keeps it until the new one comes, so redrawing doesn't
    // flash.
    if (!view->contentImageView->image()) view->showWaitingView();

    const QString identifier = QStringLiteral("load:%1,%2,%3")
                                   .arg(page.readBook->bookId, QString::number(request.pageNumber),
                                        QString::number(request.chapterNumber));
    const auto render = ZQRenderOperation::renderWithIdentifier(
        identifier, [this, owner = Context(this), request](ZQRenderOperation& operation) {
            const Drawing drawing = draw(request, operation);
            // Said before the hop to the main queue, as the kernel's part in the drawing ends
            // here.
            operation.setIsFinishUsingKernel(true);
            mainQueue(owner, [this, request, drawing, render = Ref<Operation>(&operation)] {
                // Taken off the list whether cancelled or not; only then is it decided whether to
                // show it.
                renders.removeOne(render);
                if (!render->isCancelled()) show(request, drawing);
            });
        });
    // Renders that were cancelled elsewhere are swept out here, so the list doesn't depend on
    // their coming back.
    renders.removeIf([](const Ref<Operation>& earlier) { return earlier->isCancelled(); });
    renders << render;
    ZQRenderOperation::addRender(render);
}

// On the render queue.
PageRenderer::Drawing PageRenderer::draw(const Request& request, const Operation& operation) {
    ZQKernel& kernel = *request.kernel;
    Drawing drawing;
    drawing.image = kernel.imageOfPageNumber(request.pageNumber, request.galleryImageIndex,
                                             request.chapterNumber, &drawing.pageType, request.texture);
    // Spares a cancelled render the remaining questions. The empty drawing is never shown, since
    // the main queue checks for the cancel again.
    if (operation.isCancelled()) return {};
    kernel.getPageStartIndex(drawing.startElementIndex, drawing.endElementIndex, request.pageNumber,
                             request.chapter);
    drawing.picturePart = kernel.getPicturePart(request.pageNumber, request.chapter);
    // For another kind of kernel the overlays stay empty.
    if (auto* epub = qobject_cast<ZQEpubKernel*>(&kernel))
        drawing.overlays = OverlayContent::load(*epub, request.chapter, request.pageNumber, drawing.pageType,
                                                request.overlays);
    return drawing;
}

void PageRenderer::show(const Request& request, const Drawing& drawing) {
    ZQPageView* view = request.view.get();
    ZQBookPage& page = *view->page();
    // The view may have moved on to another page while this one was drawn: an image of page 4 must
    // not land in a view that now stands for page 7.
    if (page.pageNumber != request.pageNumber) return;
    // An empty page has a place in the book too.
    page.startElementIndex = std::max(0, drawing.startElementIndex);
    // With -1 for both, start and end become 0, and from here on the page counts as loaded.
    page.endElementIndex = std::max(page.startElementIndex, drawing.endElementIndex);
    page.picturePart = drawing.picturePart;
    page.pageType = drawing.pageType;
    view->hideWaitingView();
    view->contentImageView->setImage(drawing.image.isNull() ? UIImage()
                                                            : UIImage(drawing.image, UIImage::screenScale));
    view->overlays.show(drawing.overlays);
    // Comes last, because whoever listens finds the page's range, type and image already in place.
    didRender(view);
}

void PageRenderer::cancelAll() {
    // The list is emptied before the loop, so nothing a cancel sets off can change it underway.
    for (const Ref<Operation>& render : std::exchange(renders, {}))
        render->cancel();
}
