#include "engine/records/Tables.hpp"

#include "engine/core/Within.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/Json.hpp"

#include <stdexcept>

namespace {

constexpr std::string_view ROWS = "rows";

JsonArray PackRows(const JsonArray& written);

std::int64_t Polynomial(const JsonArray& factors, std::int64_t n) {
    std::int64_t value = 0, power = 1;
    for (const Json& factor : factors) {
        const auto* const whole = factor.As<std::int64_t>();
        if (!whole)
            throw std::runtime_error("a formula takes whole numbers");
        value += *whole * power;
        power *= n;
    }
    return value;
}

Json PackValue(const Json& written, std::int64_t n) {
    if (const auto* text = written.As<std::string>())
        return text->find("{0") == text->npos ? *text : Format(*text, {n});
    const auto* const list = written.As<JsonArray>();
    if (!list)
        return written;
    const bool isFormula = !list->empty() && !list->front().As<JsonObject>();
    return isFormula ? Json(Polynomial(*list, n)) : Json(PackRows(*list));
}

JsonArray PackRows(const JsonArray& written) {
    JsonArray rows;
    for (const Json& entry : written) {
        const auto* const columns = entry.As<JsonObject>();
        if (!columns)
            throw std::runtime_error("a row names its columns");
        const Json* const count = columns->Find(ROWS);
        const std::int64_t rowCount = count && count->As<std::int64_t>() ? *count->As<std::int64_t>() : 1;
        for (std::int64_t n = 0; n < rowCount; n++) {
            JsonObject row;
            for (std::size_t i = 0; i < columns->Names().size(); i++)
                if (columns->Names()[i] != ROWS)
                    row.Add(columns->Names()[i] + "_", PackValue(columns->Values()[i], n));
            rows.emplace_back(std::move(row));
        }
    }
    return rows;
}

Json UnderData(Json packed) {
    JsonObject data;
    data.Add("data_", std::move(packed));
    return data;
}

}

std::string PackTables(std::string_view written) {
    const Json file = Json::Parse(written);
    const auto* const tables = file.As<JsonObject>();
    if (!tables)
        throw std::runtime_error("a file of tables names them");
    JsonObject packed;
    for (std::size_t i = 0; i < tables->Names().size(); i++) {
        const auto* const rows = tables->Values()[i].As<JsonArray>();
        if (!rows)
            throw std::runtime_error("no rows in " + tables->Names()[i]);
        packed.Add(tables->Names()[i] + "_",
                   UnderData(Within("table " + tables->Names()[i], [rows] { return PackRows(*rows); })));
    }
    return UnderData(std::move(packed)).ToString();
}
