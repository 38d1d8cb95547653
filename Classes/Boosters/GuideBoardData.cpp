/*
 * Reads a booster's sample from JSON: layers of codes for the cells, the target of the booster,
 * and a list of moves. Each layer is optional, but one that is present must cover the board asked
 * for. Reading stops at the first part that doesn't fit, and the caller learns of it by a false
 * result.
 */
#include "Boosters/GuideBoardData.h"

#include "App/DataManager.h"
#include "App/ItemCodes.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

GuideStep *GuideStep::createWithJson(Dictionary *json) { return createRecord<GuideStep>(json); }

bool GuideStep::initWithJson(Dictionary *json) {
    if (!json) return false;
    source_ = GuideBoardData::parsePoint(getDictionary(json, "swapSrcPoint"));
    destination_ = GuideBoardData::parsePoint(getDictionary(json, "swapDestPoint"));
    cleared_.clear();
    Array *cells = getArray(json, "swapDisposePoints");
    for (int i = 0; cells && i < cells->size(); ++i) {
        // A missing list just means no cells, but an entry that isn't a dictionary makes the whole
        // step unusable.
        if (!cells->dictionary(i)) return false;
        cleared_.push_back(GuideBoardData::parsePoint(cells->dictionary(i)));
    }
    boosterCode_ = getIntValue(json, "boosterCode");
    endDelay_ = getFloatValue(json, "stepEndDelay");
    return true;
}

Vec2 GuideBoardData::parsePoint(Dictionary *json) {
    return {float(BaseData::getIntValue(json, "x")), float(BaseData::getIntValue(json, "y"))};
}

bool GuideBoardData::parseMatrix(Array *json, Matrix<int> &matrix, int width, int height) {
    // Larger is accepted: for a board of 5 by 5, a layer of 6 by 5 passes and one of 4 by 5 fails.
    return MapParser::parseMatrix(json, matrix, true) && matrix.columns() >= width && matrix.rows() >= height;
}

bool GuideBoardData::updateContent(const std::string &file, int width, int height) {
    Dictionary *json = DataManager::instance()->file2Dict(file);
    return json && updateContent(json, width, height);
}

bool GuideBoardData::updateContent(Dictionary *json, int width, int height) {
    width_ = width;
    height_ = height;
    // A layer that the sample leaves out counts as read, so without this it would keep the codes
    // of the sample before.
    for (Matrix<int> *layer : {&tiles_, &items_, &clay_, &jam_, &horizontalEdges_, &verticalEdges_}) layer->clear();
    const auto readLayer = [&](const char *key, Matrix<int> &layer) {
        return !json->has(key) || parseMatrix(BaseData::getArray(json, key), layer, width, height);
    };
    if (!readLayer("tile", tiles_) || !readLayer("items", items_)) return false;
    clearBottomElementCodesMap();
    // Floors are looked up by name and stored by type. A name without an array is passed over and
    // gets no entry.
    for (const auto &[name, type] : bottomEleNames())
        if (json->array(name) && !readLayer(name.c_str(), floors_[type])) return false;

    powerId_ = BaseData::getIntValue(json, "powerid");
    powerTarget_ = parsePoint(BaseData::getDictionary(json, "target"));
    rocketBaseCode_ = BaseData::getIntValue(json, "rocketBaseCode");
    if (!readSteps(json) || !readLayer("clay", clay_) || !readLayer("jam", jam_) ||
        !readLayer("horizontalGridEdges", horizontalEdges_) || !readLayer("verticalGridEdges", verticalEdges_))
        return false;
    imprison_.resize(width, height);
    return readLayer("jelly", imprison_);
}

// No list is fine and gives no steps. One bad step fails the sample, with those before it already
// stored.
bool GuideBoardData::readSteps(Dictionary *json) {
    steps_.clear();
    Array *steps = BaseData::getArray(json, "guidestep");
    for (int i = 0; steps && i < steps->size(); ++i) {
        const GuideStep *step = GuideStep::createWithJson(steps->dictionary(i));
        if (!step) return false;
        steps_.push_back(*step);
    }
    return true;
}
