/*
 * Builds the one shared table at the first call and never frees it.
 */
#include "Board/BoardEnrolment.h"

BoardEnrolment &boardEnrolment() {
    static auto *table = new BoardEnrolment();
    return *table;
}
