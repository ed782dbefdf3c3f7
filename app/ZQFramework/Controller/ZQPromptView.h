#pragma once

#include "app/ZQFramework/Controller/Answer.h"
#include "platform/ui/UIButton.h"

// What a prompt says, and the way out that it offers.
struct ZQPromptMetadata {
    QString imageName;
    QString promptContent;
    Answer button;       // without a title there is none
    QString buttonColor; // "#FF8800"; empty: as it is

    bool saysNothing() const { return imageName.isNull() && promptContent.isNull() && button.title.isNull(); }
};

// Stands in place of a page's content when there is none: a picture, the reason, and a way out.
class ZQPromptView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imageView)
    FIELD(Ref<UILabel>, textLabel)
    FIELD(Ref<UIButton>, actionButton)
public:
    const ZQPromptMetadata& metadata() const { return metadata_; }
    void setMetadata(const ZQPromptMetadata& metadata);

    static QColor hexStringToColor(const QString& text); // black unless it has six digits

private:
    Q_SLOT void buttonTapped();

    ZQPromptMetadata metadata_;
};
