#include "standin/Topic.h"

namespace standin {
// `onlineAmount` is what is to be paid through a kit, in fen; `paid` is when that happened, or 0.
STANDIN_TABLE(orders, "id INTEGER PRIMARY KEY, userId INTEGER, onlineAmount INTEGER, paid INTEGER DEFAULT 0, "
                      "paidThrough TEXT, created INTEGER")
}
