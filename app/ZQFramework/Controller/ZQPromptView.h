#pragma once

#include "platform/ui/UIButton.h"

// What a prompt says, and what its button does.
struct ZQPromptMetadata {
    using Action = std::function<void(UIButton*)>;

    QString imageName;
    QString promptContent;
    QString buttonTitle; // empty: no button
    QString buttonColor; // "#FF8800"; empty: as it is
    Action actionHandler;

    static ZQPromptMetadata metadataWithImage(const QString& image, const QString& content,
                                              const QString& button, const Action& action) {
        return {image, content, button, {}, action};
    }
    static ZQPromptMetadata metadataWithImage(const QString& image, const QString& content,
                                              const QString& button, const QString& buttonColor,
                                              const Action& action) {
        return {image, content, button, buttonColor, action};
    }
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
