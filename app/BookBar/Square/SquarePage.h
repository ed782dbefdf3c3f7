#pragma once

#include "app/BookBar/Square/BarSquareBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "app/ZQFramework/Controller/SMPViewController.h"

// What the two pages of the square share: a list that is loaded whole, and pulled down to be loaded again.
class SquarePage : public ZQTableContentViewController, public SMPViewControllerContentProtocol {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    explicit SquarePage(const QString& emptyText) : emptyText(emptyText) {}

    const Ref<BarSquareBusiness> squareBusiness = make<BarSquareBusiness>();

private:
    const QString emptyText; // what a page without content says
};
