#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UIImageView.h"

// The cover of any book on the shelf, as a bound book: filled out to the edges, with a fold along its spine.
class BookCoverView : public UIImageView {
    Q_OBJECT
public:
    static constexpr QSizeF coverSize{98, 140};

    static UIImage coverOfPresetBook(const ZQEBook& book); // it has no address

    void showBook(const ZQEBook& book);

    void setImage(const UIImage& image) override;
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void showImportedBook(const ZQEBook& book);
};
