/*
 * Creates the one BoardMakers on the first call to instance.
 */
#include "Board/BoardPieces.h"

BoardMakers &BoardMakers::instance() {
    static BoardMakers makers;
    return makers;
}
