#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UILabel.h"

// A panel that says what a cloud book is about.
class ZQCloudBookDetailViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQCloudBook>, cloudBook)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, descriptLabel)
public:
    void buildUI() override;
};
