#pragma once

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <memory>
#include <utility>
#include <vector>

/// Rows that change while screens wait for replies. Whoever keeps a row longer than a call holds it (`Find`, `Hold`):
/// it then stays valid and up to date while others come and go, and keeps its last values when it goes itself.
template <class Row>
class SharedRows {
public:
    template <class Value>
    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Row;
        using difference_type = std::ptrdiff_t;
        using pointer = Value*;
        using reference = Value&;

        Iterator() = default;
        explicit Iterator(const std::shared_ptr<Row>* place) : place(place) {}

        Value& operator*() const { return **place; }
        Value* operator->() const { return place->get(); }
        Iterator& operator++() {
            ++place;
            return *this;
        }
        Iterator operator++(int) { return Iterator(place++); }
        bool operator==(const Iterator&) const = default;

    private:
        friend SharedRows;
        const std::shared_ptr<Row>* place = nullptr;
    };

    SharedRows() = default;
    SharedRows(const SharedRows&) = delete; // copies would change together
    SharedRows& operator=(const SharedRows&) = delete;

    Iterator<Row> begin() { return Iterator<Row>(rows.data()); }
    Iterator<Row> end() { return Iterator<Row>(rows.data() + rows.size()); }
    Iterator<const Row> begin() const { return Iterator<const Row>(rows.data()); }
    Iterator<const Row> end() const { return Iterator<const Row>(rows.data() + rows.size()); }

    std::size_t size() const { return rows.size(); }
    bool empty() const { return rows.empty(); }
    Row& operator[](std::size_t i) { return *rows[i]; }
    const Row& operator[](std::size_t i) const { return *rows[i]; }
    Row& back() { return *rows.back(); }

    /// Nothing when no row has this value in the field.
    template <class Field, class Owner>
    std::shared_ptr<Row> Find(Field Owner::* field, const std::type_identity_t<Field>& value) const {
        const auto found = std::ranges::find_if(rows, [&](const auto& row) { return (*row).*field == value; });
        return found == rows.end() ? nullptr : *found;
    }
    std::shared_ptr<Row> Hold(std::size_t i) const { return rows.at(i); }

    template <class... Arguments>
    Row& emplace_back(Arguments&&... arguments) {
        return *rows.emplace_back(std::make_shared<Row>(std::forward<Arguments>(arguments)...));
    }
    template <class Test>
    std::size_t EraseIf(Test&& isUnwanted) {
        return std::erase_if(rows, [&](const auto& row) { return isUnwanted(std::as_const(*row)); });
    }
    void clear() { rows.clear(); }

private:
    std::vector<std::shared_ptr<Row>> rows;
};
