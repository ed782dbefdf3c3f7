#pragma once

#include "app/Services/OpenBooks/Kernel/ZQEngineKernel.h"

// Plain text books. Their outlines are the chapters that the engine finds in the text, of which `chapters`
// leaves out those without a title.
class ZQTxtKernel : public ZQEngineKernel {
    Q_OBJECT
public:
    QString getBookName() const;
    bool hasContent() override; // without a search for its chapters, which may take long
    // Those that were found before, so that the text isn't searched again.
    void setOutlines(const QList<Ref<ZQOutline>>& outlines) override;

protected:
    Structure readStructure() override;
    engine::CInterface& engineFace() const override;
    bool openInEngine(const QString& path) override;
    engine::CEBookParams paramsFor(const ZQOutline& outline, int pageNumber) const override;
    double lineSpacing(const ZQPageStyle&) const override { return 1; }
};
