#pragma once

#include <QString>

// The names of the covers for books that have none.
namespace ZQBSImageNameManager {
inline const QString bookShelfCoverDefaultImageName = "iPhone_BS_CoverDefault";
inline const QString bookShelfTxtBookCoverImageName = "iPhone_BS_TxtDefault";
inline const QString bookShelfPDFCoverDefaultImageName = "iPhone_BS_PdfDefault";
inline const QString bookShelfImportedEpubCoverDefaultImageName = "iPhone_BS_EpubDefault";
}
