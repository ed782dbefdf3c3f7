/*
 * Builds a small bubble of fixed size from a card image, an icon and a label, added in that order
 * so that the later ones lie on top of the card.
 */
#include "app/Home/Entries/HomeDeleteMsgView.h"

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

HomeDeleteMsgView::HomeDeleteMsgView() {
    setFrame({0, 0, 134, 40});
    const auto addImage = [this](const UIImage& image, const QRectF& frame) {
        const auto view = make<UIImageView>();
        view->setImage(image);
        view->setFrame(frame);
        addSubview(view);
    };
    const UIImage card = UIImage::imageNamed("home_xx");
    // The caps that stay unstretched are 40 percent of the image, cut to whole points: 20 and 12
    // for an image of 50 by 30.
    addImage(card.stretchableImage(int(card.size().width() * 0.4), int(card.size().height() * 0.4)),
             bounds());
    addImage(UIImage::imageNamed("home_delete"), {13, 12, 14, 17});

    const auto label = make<UILabel>();
    label->setFrame({37, 10, 97, 20});
    label->setText("删除本条记录");
    label->setFont(UIFont::systemFontOfSize(14));
    label->setTextColor({51, 51, 51});
    addSubview(label);
}

#include "moc_HomeDeleteMsgView.cpp"
