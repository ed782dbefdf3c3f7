#pragma once

#include "engine/layout/BasePage.h"

namespace engine {

class WorkLimit;

// Where the parts of tables touch, one line stands between them: the widest of theirs.
void shareTableLines(std::vector<BoxRecord>& boxes, WorkLimit& work);

}
