/*
 * Builds trees of counted objects from XML property lists and gives typed access to them.
 * parsePropertyList finds the root, then readDictionary and readValue call each other down the
 * nesting. Scalars stay text until a typed read converts them, so a malformed number shows up as 0
 * at the read and not as a failed load. New objects belong to the autorelease pool, while arrays
 * and dictionaries hold their own reference to what is put in them.
 */
#include "platform/base/Containers.h"

#include "platform/base/Files.h"
#include "platform/base/Format.h"

#include <pugixml.hpp>

namespace {

constexpr int IndexFrom = 16; // below this a plain walk is faster
// Bounds the recursion between readValue and readDictionary: a value at depth 65 becomes null, and
// its key or array slot stays.
constexpr int DeepestList = 64;

std::string textOf(const Ref *value) {
    if (auto *text = dynamic_cast<const Text *>(value)) return text->value();
    if (auto *integer = dynamic_cast<const Integer *>(value)) return std::to_string(integer->value());
    return {};
}

template <class T> T *make() {
    T *object = new T;
    // The pool takes over the reference the object was born with, so a caller that keeps the
    // result past the drain must hold it in a RefPtr.
    AutoreleasePool::add(object);
    return object;
}

Ref *readValue(pugi::xml_node node, int depth);

Dictionary *readDictionary(pugi::xml_node node, int depth) {
    Dictionary *result = Dictionary::create();
    for (pugi::xml_node key : node.children("key")) {
        const pugi::xml_node value = key.next_sibling();
        // A key directly followed by another key has no value and is skipped. A key that ends the
        // dictionary gets an empty Text, since a missing node has an empty name.
        if (std::string_view(value.name()) != "key") result->set(key.text().get(), readValue(value, depth + 1));
    }
    return result;
}

Ref *readValue(pugi::xml_node node, int depth) {
    const std::string_view kind = node.name();
    if (depth > DeepestList) return nullptr;
    if (kind == "dict") return readDictionary(node, depth);
    if (kind == "true") return Text::create("1");
    if (kind == "false") return Text::create("0");
    if (kind != "array") return Text::create(node.text().get());
    Array *result = Array::create();
    for (pugi::xml_node item : node.children()) result->add(readValue(item, depth + 1));
    return result;
}

} // namespace

Text *Text::create(std::string value) {
    Text *text = make<Text>();
    text->value_ = std::move(value);
    return text;
}

Integer *Integer::create(int value) {
    Integer *integer = make<Integer>();
    integer->value_ = value;
    return integer;
}

Array *Array::create() { return make<Array>(); }

Ref *Array::at(int index) const { return index >= 0 && index < size() ? items_[index].get() : nullptr; }
std::string Array::text(int index) const { return textOf(at(index)); }
// Goes through text even for an Integer: 42 becomes "42" and is parsed back. A nested list gives
// "" and so 0.
long long Array::integer(int index) const { return leadingInteger(text(index)); }
double Array::real(int index) const { return leadingReal(text(index)); }
Array *Array::array(int index) const { return dynamic_cast<Array *>(at(index)); }
Dictionary *Array::dictionary(int index) const { return dynamic_cast<Dictionary *>(at(index)); }

Dictionary *Dictionary::create() { return make<Dictionary>(); }

int Dictionary::find(std::string_view key) const {
    // The index is filled only from 16 entries on, so this test has to agree with those in set and
    // rebuildIndex.
    if (size() >= IndexFrom) {
        const auto found = index_.find(key);
        return found == index_.end() ? -1 : found->second;
    }
    for (int i = 0; i < size(); ++i)
        if (entries_[i].first == key) return i;
    return -1;
}

void Dictionary::rebuildIndex() {
    index_.clear();
    if (size() < IndexFrom) return;
    for (int i = 0; i < size(); ++i) index_.emplace(entries_[i].first, i);
}

bool Dictionary::has(std::string_view key) const { return find(key) >= 0; }

Ref *Dictionary::get(std::string_view key) const {
    const int at = find(key);
    return at < 0 ? nullptr : entries_[at].second.get();
}

void Dictionary::set(std::string_view key, Ref *value) {
    if (const int at = find(key); at >= 0) {
        // The assignment retains the new value before it releases the old one, so setting the same
        // object again can't destroy it. The entry keeps its place.
        entries_[at].second = value;
        return;
    }
    entries_.emplace_back(key, value);
    // The sixteenth entry indexes positions 0 to 15 in one go; the seventeenth then adds only its
    // own position, 16.
    if (size() == IndexFrom)
        rebuildIndex();
    else if (size() > IndexFrom)
        index_.emplace(key, size() - 1);
}

void Dictionary::setText(std::string_view key, std::string value) { set(key, Text::create(std::move(value))); }

void Dictionary::remove(std::string_view key) {
    const int at = find(key);
    if (at < 0) return;
    entries_.erase(entries_.begin() + at);
    // Erasing moves later entries down by one, so their indexed positions are stale. Going from 16
    // entries to 15 leaves the index empty and find walks again.
    rebuildIndex();
}

std::string Dictionary::text(std::string_view key) const { return textOf(get(key)); }
long long Dictionary::integer(std::string_view key) const { return leadingInteger(text(key)); }
double Dictionary::real(std::string_view key) const { return leadingReal(text(key)); }
bool Dictionary::boolean(std::string_view key) const {
    const std::string value = text(key);
    // "0.5" and "2 coins" count as true, "yes" and "" as false.
    return value == "true" || leadingReal(value) != 0;
}
Array *Dictionary::array(std::string_view key) const { return dynamic_cast<Array *>(get(key)); }
Dictionary *Dictionary::dictionary(std::string_view key) const { return dynamic_cast<Dictionary *>(get(key)); }

Dictionary *readPropertyList(const std::string &assetName) {
    const auto bytes = Files::read(assetName);
    return bytes ? parsePropertyList(*bytes) : nullptr;
}

Dictionary *parsePropertyList(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return nullptr;
    // The root dictionary may stand inside a plist element or at the top by itself.
    const pugi::xml_node root =
        document.child("plist") ? document.child("plist").child("dict") : document.child("dict");
    return root ? readDictionary(root, 0) : nullptr;
}
