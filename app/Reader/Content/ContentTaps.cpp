/*
 * Decides what a tap on a page opens and opens it. The gestures call takesTap, which tries a
 * gallery first, then asks the kernel what lies under the point, and leaves the tap alone if it
 * should turn the page. What remains goes to the footnote popover, the picture viewer, the media
 * players or a link. Answers of true mean that the tap is used up, even where nothing could be
 * shown.
 */
#include "app/Reader/Content/ContentTaps.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Overlays/ZQGalleryScrollView.h"
#include "app/Reader/Pictures/ZQPicturesViewController.h"
#include "app/Reader/Web/ZQWebViewController.h"
#include "platform/core/Log.h"
#include "platform/ui/UIApplication.h"

#include <algorithm>

void ContentTaps::install() {
    SelectionGestures& gestures = content.selection.gestures;
    gestures.takesTap = [this](ZQPageView& view, const QPointF& point) { return takesTap(view, point); };
    gestures.touchesCover = [](ZQPageView& view, const QPointF& point) {
        return view.overlays.indexPointInPage(point) >= 0;
    };
}

// Picture rectangles arrive in the page's coordinates and are converted to those of the
// controller's view, over which the viewer appears.
void ContentTaps::watchOverlays(ZQPageView& view) {
    connect(&view.overlays, &PageOverlays::pageNeedsDrawing, this,
            [this, &view] { content.redrawPage(&view); });
    connect(&view.overlays, &PageOverlays::showInteractiveBlockContent, this,
            [this, &view](const UIImage& picture, const QRectF& rect) {
                showPictures(ZQPicturesViewController::picturesViewWithImages(
                    {picture}, {}, view.convertRectToView(rect, content.view()), 0));
            });
}

bool ContentTaps::takesTap(ZQPageView& view, const QPointF& point) {
    ZQEpubKernel* kernel = content.epubKernel();
    if (!kernel) return false;
    const ZQBookPage& page = *view.page();
    // A gallery comes before the kernel's own answer, so a tap inside its frame opens the viewer
    // even near the edge of the page.
    if (page.galleryInfo && page.galleryInfo->scrollRect.contains(point)) {
        showGallery(view);
        return true;
    }
    const auto click = kernel->clickOnPage(page, point);
    return click && !turnsPage(*click, page, point) && handleClickResult(*click, view);
}

// A page that is nothing but a picture turns at its sides like any other. A cover opens nothing, nor does a
// part of a strip, which could only show smaller. One with a link leads where that does from its middle.
bool ContentTaps::turnsPage(const ZQClickResult& click, const ZQBookPage& page, const QPointF& point) const {
    // In a view 900 wide the side zones end at 300 and begin at 600. A link from 200 to 700
    // reaches into both and is wide; one from 350 to 700 is not, and works wherever it is tapped.
    const double third = content.view()->width() / 3;
    const bool isWide = click.bounds.left() < third && click.bounds.right() > 2 * third;
    const bool isLink = click.type == engine::ClickNothing && !click.url.isEmpty() && isWide;
    if (click.type != engine::ClickPicture && !isLink) return false;
    // Text on the page means that the picture or link does not fill it, so it can be opened at the
    // sides too.
    if (!content.kernel()->getContentByPage(page).trimmed().isEmpty()) return false;
    const bool isCover = !isLink && BookPages(content.kernel()).isFirst(page);
    const bool isStrip = !isLink && !page.picturePart.isWhole();
    // With the same width, a tap at 100 or 700 turns the page and one at 450 opens the picture,
    // unless it is a cover or a part of a strip.
    return isCover || isStrip || point.x() < third || point.x() > 2 * third;
}

// Takes the click by value because its bounds are converted for the pop-ups below. Links leave
// before that, as they need no bounds.
bool ContentTaps::handleClickResult(ZQClickResult click, ZQPageView& view) {
    if (click.type == engine::ClickNothing) return followLink(click, view);
    click.bounds = view.convertRectToView(click.bounds, content.view());
    switch (click.type) {
    case engine::ClickFootnote:
        LogDebug("内注：%1", click.text);
        content.selection.popover.showFootnote(click.text, click.bounds.center(), content.view());
        return true;
    case engine::ClickPicture:
    case engine::ClickBodyPicture:
        LogDebug("图说 :%1\nbounds :%2", click.imgSrc, click.bounds);
        // A picture that yields no image opens nothing, yet the tap still counts as taken.
        if (!click.images.isEmpty())
            showPictures(ZQPicturesViewController::picturesViewWithImages({UIImage(click.images.first())},
                                                                          {click.text}, click.bounds, 0));
        return true;
    case engine::ClickAudio:
        media.showAudioPlayerWithClickResult(click);
        return true;
    case engine::ClickVideo:
        media.showVideoPlayerWithClickResult(click, view);
        return true;
    default:
        return false;
    }
}

bool ContentTaps::followLink(const ZQClickResult& click, const ZQPageView& view) {
    switch (click.AType) {
    case engine::LinkType::None:
        return false;
    case engine::LinkType::Web:
        ZQWebViewController::present(click.href, content, content);
        break;
    case engine::LinkType::Anchor:
        // The way back must be kept before the jump, while the reader is still at the link.
        content.keepWayBack();
        content.gotoPlace({view.page()->outline->outlineIndex, 0, click.tagId});
        break;
    case engine::LinkType::File: {
        const auto leadsTo = [&](const Ref<ZQOutline>& each) { return each->documentPath == click.href; };
        // Both lists are kept in variables so that the iterators found below and the ends they are
        // compared with come from the same list.
        const QList<Ref<ZQOutline>> files = content.kernel()->outlines(),
                                    entries = content.kernel()->chapters();
        const auto file = std::ranges::find_if(files, leadsTo);
        const auto entry = std::ranges::find_if(entries, leadsTo);
        content.keepWayBack();
        // A document of the book is preferred, since it can take the anchor along. A chapter entry
        // is the second choice and opens without one. If neither matches, the reader stays put.
        if (file != files.end())
            content.gotoPlace({(*file)->outlineIndex, 0, click.tagId});
        else if (entry != entries.end()) // a trial may have no such file
            content.gotoPageWithOutline(*entry);
        break;
    }
    case engine::LinkType::Mail:
        UIApplication::sharedApplication().openURL(QUrl(click.href));
        break;
    }
    return true;
}

void ContentTaps::showGallery(ZQPageView& view) {
    const ZQGalleryInfo& gallery = *view.page()->galleryInfo;
    const auto viewer = ZQPicturesViewController::picturesViewWithImages(
        ZQGalleryScrollView::picturesOf(gallery), {},
        view.convertRectToView(gallery.scrollRect, content.view()), view.page()->galleryImageIndex);
    // Paging in the viewer moves the gallery on the page along, so both show the same picture.
    connect(viewer.get(), &ZQPicturesViewController::didScrollToPage, &view.overlays,
            &PageOverlays::setGalleryImageIndex);
    showPictures(viewer);
}

void ContentTaps::showPictures(const Ref<ZQPicturesViewController>& viewer) {
    viewer->readBook = content.readBook;
    viewer->needsPanel = true;
    viewer->showFromViewController(&content);
}
