#include "figures/figure/FigurePicture.hpp"

void PaintPieces(Picture& picture, const std::vector<FigurePiece>& pieces, const Look& look, const FigurePose& pose,
                 const std::function<Vector2(Vector2)>& place) {
    const FigureBuild build(look);
    const FigureBend bend(build, pose);
    for (const FigurePiece& piece : pieces) {
        const float visible = bend.Visible(piece.part);
        if (visible <= 0)
            continue;
        Picture layer(picture.Width(), picture.Height()); // what it leaves open shows the pieces below
        layer.Paint(piece.sketch, [&](Vector2 point) { return place(bend.Place(piece.part, piece.side, point)); });
        picture.Add(layer, visible);
    }
}

void PaintFigure(Picture& picture, const Look& look, const FigurePose& pose,
                 const std::function<Vector2(Vector2)>& place) {
    PaintPieces(picture, DrawFigure(look), look, pose, place);
}
