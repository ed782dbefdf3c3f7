#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"

// Floats over the page while the reader steps through the hits of a search.
class ZQSearchResultControlPannel : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIButton>, backwardBtn)
    FIELD(Ref<UIButton>, forwardBtn)
    FIELD(Ref<UIButton>, searchBtn)
    FIELD(Ref<UIButton>, closeBtn)
public:
    ZQSearchResultControlPannel();
};
